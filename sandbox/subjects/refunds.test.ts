// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { findSku } from '../data/goods'
import { localOrders } from '../data/localOrders'
import { findShop, shopStock } from '../data/shops'
import { goodsOrders, vrOrders } from '../data/orders'
import { findPayable, leftOf, payFor } from '../payments'
import { deliveriesOf } from '../shop/orders'
import { useSandbox } from '../testClient'

const { ask, signIn } = useSandbox()
let token = ''
beforeEach(async () => void (token = await signIn('13800000001')))

/**
 * Turns 'act/op' into the address of the mall and unwraps `datas`. A refused request does not
 * throw but returns an object with `error`, which the tests look for.
 */
const mall = async <T>(route: string, body?: object) => {
  const [act, op] = route.split('/')
  return (await ask<{ datas: T }>(`/mobile/index.php?act=${act}&op=${op}`, body && { ...body }, token)).datas
}
/**
 * The route takes the number of a refund or of its order, so most tests here pass the order
 * number.
 */
const approve = (refund: string) => ask<{ state?: number }>('/sandbox/approve-refund', { refund })

it('goes on with a request whose time is over', async () => {
  type Detail = { datas: { refund: { state: number }; state: number }; data: { status: number } }
  // Reads three requests side by side: one for goods, one for a service and one for a local order,
  // always in this order.
  const states = async () => {
    const goods = await ask<Detail>(
      '/mobile/index.php?act=member_refund&op=get_refund_info&refund_id=8101',
      undefined,
      token,
    )
    const service = await ask<Detail>(
      '/mobile/index.php?act=member_vr_refund&op=detail&refund_sn=71000000008201',
      undefined,
      token,
    )
    const local = await ask<Detail>('/order-api/aftersale/refund/detail?refund_sn=9920001', undefined, token)
    return [goods.datas.refund.state, service.datas.state, local.data.status]
  }
  expect(await states()).toEqual([10, 1, 1])
  // Nobody approves anything here. Moving the clock by five days must be enough to take all three
  // requests to their next state.
  await ask('/sandbox/time', { days: 5 })
  expect(await states()).toEqual([20, 2, 3])
})

interface Shown {
  order_info: {
    order_state: string
    state_desc: string
    goods_list: { rec_id: number; goods_num: number; goods_pay_price: string; refund: number }[]
    cycle_order: { state_desc: string }[]
    code_list: { vr_code: string; vr_code_desc: string }[]
  }
}

it('gives each line of an order back by itself, at what was paid for it', async () => {
  // The cart holds one piece of the first SKU and two of the second, which gives the order two
  // lines with a discount to share.
  const wish = { cart_id: '200201|1,242901|2', address_id: '4001', voucher: '901|1|10.00' }
  const { vat_hash } = await mall<{ vat_hash: string }>('member_buy/buy_step1', wish)
  const { order_id, order_sn } = await mall<{ order_id: number; order_sn: string }>('member_buy/buy_step2', {
    ...wish,
    vat_hash,
  })
  payFor(findPayable(order_sn)!, 'wechat')
  const paid = leftOf(order_sn)
  await ask('/sandbox/ship-order', { order: order_sn })
  await mall('member_order/order_receive', { order_id })
  const lines = async () => (await mall<Shown>('member_order/order_info', { order_id })).order_info.goods_list
  const [first, second] = await lines()
  // Rounding is needed because the price is text in yuan: 19.99 times 100 gives slightly less than
  // 1999.
  const worth = [first!, second!].map(({ goods_pay_price }) => Math.round(Number(goods_pay_price) * 100))
  // The shares of both lines must add up to the payment exactly, with nothing lost in rounding the
  // voucher's part.
  expect(worth[0]! + worth[1]!).toBe(paid)

  const request = { order_id, order_goods_id: first!.rec_id, goods_num: 1, refund_type: 1, buyer_message: '不要了' }
  const ask1 = (refund_amount: number) => mall('member_refund/refund_post', { ...request, refund_amount })
  // One hundredth of a yuan more than the line's share is refused, and the exact share in the next
  // step is accepted.
  expect(await ask1((worth[0]! + 1) / 100)).toHaveProperty('error')
  expect(await ask1(worth[0]! / 100)).toBe('1')
  // A request for goods needs two agreements, the store's and then the platform's, before money
  // goes back.
  for (let step = 0; step < 2; step++) await approve(order_sn)
  expect(leftOf(order_sn)).toBe(worth[1])
  // Even a small amount is refused now, since a line that already has a request cannot get
  // another.
  expect(await ask1(1)).toHaveProperty('error')
  // The flag tells whether a line can still be asked back: 0 for the refunded one, 1 for the
  // other.
  expect((await lines()).map(({ refund }) => refund)).toEqual([0, 1])
})

it('gives the rest of a purchase in periods back once, and sends nothing meanwhile', async () => {
  const [order_id, order] = [5122, '6000000000005122']
  const shown = async () => (await mall<Shown>('member_order/order_info', { order_id })).order_info
  const paid = leftOf(order)
  await ask('/sandbox/ship-order', { order })
  const [line] = (await shown()).goods_list
  // One of six deliveries has been sent, so five sixths of the payment can still be asked back.
  // The product with 100 may carry a floating point error, hence the loose comparison.
  expect(Number(line!.goods_pay_price) * 100).toBeCloseTo((paid * 5) / 6)
  const { rec_id: order_goods_id, goods_pay_price: refund_amount, goods_num } = line!
  const request = { order_id, order_goods_id, refund_amount, goods_num, refund_type: 1, buyer_message: '太多了' }
  expect(await mall('member_refund/refund_post', request)).toBe('1')
  // The open request must stop the next parcel, otherwise goods would leave whose money is being
  // asked back.
  expect(await ask('/sandbox/ship-order', { order })).toHaveProperty('message')
  for (let step = 0; step < 2; step++) await approve(order)
  // The sixth that belongs to the parcel already sent stays paid.
  expect(leftOf(order)).toBeCloseTo(paid / 6)
  expect(await mall('member_refund/refund_post', request)).toHaveProperty('error')
  // the first parcel is still on its way
  expect((await shown()).state_desc).toBe('待收货')
  // A delivery is received under its own number, here the order's 5122 followed by 01.
  expect(await mall('member_order/order_receive', { order_id: 512201 })).toBe('1')
  const { state_desc: state, cycle_order } = await shown()
  // The first text is that of the whole purchase, the other six are its deliveries: one finished
  // and five cancelled.
  expect([state, ...cycle_order.map(({ state_desc }) => state_desc)]).toEqual([
    '交易完成',
    '交易完成',
    ...Array(5).fill('已取消'),
  ])
})

it('shares what was taken off among the deliveries of a purchase', () => {
  const order = goodsOrders.find(({ order_id }) => order_id === 5122)!
  // The voucher is put on a copy, and the amount falls by the same 1000, so the stored order stays
  // as the other tests expect it.
  const parts = deliveriesOf({ ...order, voucher: { id: 1, amount: 1000 }, amount: order.amount - 1000 })
  const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)
  // 1000 does not divide evenly by six, so the shares cannot all be equal, yet their sum must
  // still be exact.
  expect(sum(parts.map(({ voucher }) => voucher!.amount))).toBe(1000)
  expect(parts.map(({ lines, voucher }) => lines[0]!.total - voucher!.amount)).toEqual(
    parts.map(({ amount }) => amount),
  )
})

it("shows and asks what a service costs as long as the card's credit lasts, and then without it", async () => {
  interface Goods {
    goods_info: { goods_price: string; goods_marketprice: string; is_member_price: 0 | 1; vip_state: number }
  }
  const [goods_id, quantity] = [251601, 1]
  // Gives the price on the goods page and the one asked at checkout, which must agree at every
  // stage of the test.
  const prices = async () => {
    const { goods_info: info } = await mall<Goods>('goods/goods_detail', { goods_id })
    const { goods_info: asked } = await mall<{ goods_info: { goods_total: string } }>('member_vr_buy/buy_step2', {
      goods_id,
      quantity,
    })
    const isListed = info.vip_state === 2 && !info.is_member_price
    return [isListed ? info.goods_marketprice : info.goods_price, asked.goods_total]
  }
  const buy = async () => {
    const { order_sn } = await mall<{ order_sn: string }>('member_vr_buy/buy_step3', { goods_id, quantity })
    payFor(findPayable(order_sn)!, 'wechat')
    return order_sn
  }
  expect(await prices()).toEqual(['198.00', '198.00'])
  // Three purchases use up the card's credit. They run one after another, and only the number of
  // the first is kept.
  const [first] = [await buy(), await buy(), await buy()]
  expect(await prices()).toEqual(['244.00', '244.00'])
  const { order_id } = vrOrders.find(({ order_sn }) => order_sn === first)!
  // Refunding one of the three purchases gives its credit back, so the lower price of 198.00
  // returns.
  await mall('member_vr_refund/refund_all_post', { order_id })
  await approve(first)
  expect(await prices()).toEqual(['198.00', '198.00'])
})

it('gives back what was not used of a service, whose codes rest while that is decided', async () => {
  const wish = { goods_id: 252501, quantity: 2 }
  const { order_id, order_sn } = await mall<{ order_id: number; order_sn: string }>('member_vr_buy/buy_step3', wish)
  payFor(findPayable(order_sn)!, 'wechat')
  const paid = leftOf(order_sn)
  const shown = async () => (await mall<Shown>('member_vr_order/order_info', { order_id })).order_info
  // A quantity of 2 gives two codes. The first is redeemed below, before the refund is asked for,
  // so that only the second is left to give back.
  const [used, unused] = (await shown()).code_list.map(({ vr_code }) => vr_code)
  await ask('/sandbox/redeem-code', { code: used })
  await mall('member_vr_refund/refund_all_post', { order_id })
  // While the request is open, the unused code must not be redeemable, or the buyer could have
  // both the service and the money.
  expect(await ask('/sandbox/redeem-code', { code: unused })).toHaveProperty('message')
  expect((await shown()).code_list[1]!.vr_code_desc).toBe('退款审核中')
  await approve(order_sn)
  // One of two codes was used, so half of the payment remains.
  expect(leftOf(order_sn)).toBe(paid / 2)
  expect(await shown()).toMatchObject({ state_desc: '已完成', code_list: [{}, { vr_code_desc: '退款已完成' }] })
})

it('neither cancels nor packs a local order whose money is asked back, and pays it back once', async () => {
  const order_id = '9910002'
  const { orderListInfo } = localOrders.find(({ orderListInfo }) => orderListInfo.orderNo === order_id)!
  const stock = shopStock(findShop('CW0101')!, findSku(211001)!)!
  // The count is copied now, because `stock` is read again after the refund to see that one piece
  // came back.
  const before = stock.left
  const wish = { order_id, refund_type: 1, refund_amount: orderListInfo.totalMoney }
  const apply = () =>
    ask<{ code: number }>(
      '/order-api/refund/apply',
      { ...wish, refund_order_goods_data: [{ order_product_id: '0', quantity: 1 }] },
      token,
    )
  expect((await apply()).code).toBe(200)
  // An order with an open request can neither be cancelled here nor moved on in the next step.
  expect((await ask<{ code: number }>('/order-api/order/cancle', { order_id }, token)).code).toBe(400)
  expect(await ask('/sandbox/next-local-state', { order: order_id })).toHaveProperty('message')
  await approve(order_id)
  // Approval empties the payment, puts the order in state 11 and returns one piece to the shop's
  // stock.
  expect([leftOf(order_id), orderListInfo.state, stock.left]).toEqual([0, 11, before + 1])
  // Nothing is left to pay back, so the same application is refused the second time.
  expect((await apply()).code).toBe(400)
})
