// @vitest-environment node
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { moveClock } from '../core'
import { findSpu, stockOf } from '../data/goods'
import { helpRequests } from '../data/promotions'
import { users } from '../data/users'
import { findPayable } from '../payments'
import { cancelOrder, ordersOf } from '../shop/orders'
import { whenServicePaid } from '../shop/serviceOrders'
import { useSandbox } from '../testClient'

const { ask, signIn } = useSandbox()
const LIN = '13800000001'
/** a health card, whose owner gets one bag of gifts */
const GIFT_OF = '8000000000003002'

/**
 * The reply to an order: the numbers of the order and its payment, or a reason in error, or
 * is_stock when goods have run out.
 */
interface Created {
  order_sn: string
  pay_sn: string
  error?: string
  is_stock?: 1
}
/**
 * Amounts are strings in yuan, and both lists are keyed by the id of the store.
 */
interface Priced {
  order_amount: string
  vat_hash: string
  store_final_total_list: Record<string, string>
  store_cart_list: Record<string, { store_voucher_info: { voucher_t_id?: number } }>
}

/**
 * Renewed before each test. The helpers read it at the time of the call, so a test can switch
 * users by assigning another token.
 */
let token = ''
beforeEach(async () => void (token = await signIn(LIN)))
/**
 * Splits "act/op" into the two query parameters and hands back datas alone. Refusals such as {
 * error } therefore arrive as ordinary data that a test has to look at.
 */
const mall = async <T>(route: string, body: object = {}) => {
  const [act, op] = route.split('/')
  const reply = await ask<{ code: number; datas: T }>(`/mobile/index.php?act=${act}&op=${op}`, { ...body }, token)
  return reply.datas
}
const price = (body: object) => mall<Priced>('member_buy/buy_step1', body)
/**
 * The address comes before the spread, so a body with its own address_id replaces it.
 */
const order = (body: object) => mall<Created>('member_buy/buy_step2', { address_id: '4001', ...body })
const own = (mobile = LIN) => ordersOf(users.find(({ userMobile }) => userMobile === mobile)!)

describe('an order from the cart', () => {
  const lines = { cart_id: '11|1,17|2', ifcart: 1 }

  it('costs what the checkout has shown, and takes goods, lines and vouchers', async () => {
    // The voucher has to be in the user's hands before pricing, since the expected total of store
    // 2 already contains its 20.00.
    await mall('member_voucher/voucher_freeex', { tid: 906 })
    const priced = await price(lines)
    // 140.60 for members less 10, and 236.00 less 20 by the rule less 20 by the voucher
    expect(priced).toMatchObject({ order_amount: '326.60', store_final_total_list: { 1: '130.60', 2: '196.00' } })
    const before = stockOf(230401).left
    const created = await order({ ...lines, vat_hash: priced.vat_hash, voucher: '901|1|10.00,906|2|20.00' })

    // Payables count in hundredths of a yuan: 326.60 becomes 32660, the sum of 130.60 and 196.00.
    expect(findPayable(created.pay_sn)).toMatchObject({ amount: 32660, state: 'open', kind: 'mall' })
    expect(stockOf(230401).left).toBe(before - 2)
    const { cart_list } = await mall<{ cart_list: { goods: { cart_id: number }[] }[] }>('member_cart/cart_list')
    expect(cart_list.flatMap(({ goods }) => goods).map(({ cart_id }) => cart_id)).toEqual([12, 13, 14, 15, 16, 18])
    // Voucher 901 went into the first order. The checkout compares the number of usable vouchers
    // before it passes vat_hash on, so the refusal is about the voucher and not the price.
    const again = await order({ ...lines, cart_id: '12|4', vat_hash: '1-11960', voucher: '901|1|10.00' })
    expect(again.error).toMatch('优惠券')

    // One payment moves the orders of both stores to state 20.
    findPayable(created.pay_sn)!.paid('wechat')
    expect(own().filter(({ pay_sn }) => pay_sn === created.pay_sn)).toMatchObject([{ state: 20 }, { state: 20 }])
  })

  it('leaves the other store’s order its time when one is cancelled', async () => {
    const { vat_hash } = await price(lines)
    const { pay_sn } = await order({ ...lines, vat_hash })
    // Two orders share this pay_sn and find takes just one of them, so the group in the list still
    // has an unpaid order that must keep its countdown.
    cancelOrder(own().find(order => order.pay_sn === pay_sn)!)
    const { order_group_list: groups } = await mall<{
      order_group_list: { pay_sn: string; order_tips_time: number }[]
    }>('member_order/order_list')
    expect(groups.find(group => group.pay_sn === pay_sn)!.order_tips_time).toBeGreaterThan(1700)
  })

  it('that nobody pays gives everything back', async () => {
    const { vat_hash } = await price(lines)
    const before = stockOf(230401).left
    const { pay_sn } = await order({ ...lines, vat_hash, voucher: '901|1|10.00' })
    // Past the time for paying, so the payable is closed and the stock is back at its earlier
    // count.
    moveClock({ minutes: 31 })
    expect(findPayable(pay_sn)?.state).toBe('closed')
    expect(stockOf(230401).left).toBe(before)
    // The checkout offers voucher 901 again, which shows that it was returned to the user.
    expect((await price({ cart_id: '200201|1' })).store_cart_list[1]!.store_voucher_info.voucher_t_id).toBe(901)
  })
})

it('refuses a price that the buyer has not seen, and vouchers that they do not have', async () => {
  const wish = { cart_id: '242901|1' }
  const before = own().length
  const { vat_hash, order_amount } = await price(wish)
  expect(order_amount).toBe('37.90')
  // The hash is the right one here, so that only the voucher can be the reason.
  expect((await order({ ...wish, vat_hash, voucher: '911|1|30.00' })).error).toMatch('优惠券')
  // The same hash no longer fits after five days, because the price of these goods has changed by
  // then.
  moveClock({ days: 5 })
  expect((await order({ ...wish, vat_hash })).error).toMatch('价格有变动')
  // Neither refused attempt may leave an order behind.
  expect(own()).toHaveLength(before)
})

// In the last case each line asks for one piece only, so the limit must be checked on the sum of
// lines with the same sku.
it.each([
  ['a gift with goods that are none', { cart_id: '130001|1,200201|5', activity_type: 19, consult_order_sn: GIFT_OF }],
  ['many gifts', { cart_id: '130001|50', activity_type: 19, consult_order_sn: GIFT_OF }],
  ['one piece for each user, several times', { cart_id: '212001|1,212001|1' }],
])('refuses %s', async (_, wish) => {
  // Both steps run the same check on the wish. The action is 2 because these wishes do not come
  // from the cart.
  const refusal = { error: expect.stringMatching('限'), action: 2 }
  expect(await price(wish)).toMatchObject(refusal)
  expect(await order(wish)).toMatchObject(refusal)
})

it('gives the price that friends have helped to only to who asked them', async () => {
  const request = helpRequests[0]!
  // The test edits the same objects that the routes read, so the request takes effect without a
  // call of its own.
  request.status = 1
  const wish = { cart_id: `${findSpu(request.spu)!.skus[0]!.id}|1`, power_id: request.id }
  const helped = (await price(wish)).order_amount
  // Only the owner of the request changes; the same power_id sent by the signed-in user must now
  // give a higher price.
  request.userId = 'somebody else'
  expect(Number((await price(wish)).order_amount)).toBeGreaterThan(Number(helped))
})

it('sells each place of a group once, also while its buyer has yet to pay', async () => {
  const joined = '7000000070010'
  const wish = { cart_id: '220201|1', pintuan: 1, gid: 7001, pin_head_order_sn: joined }
  // Prices again on each call, so that a refused second attempt cannot be blamed on an old hash.
  const join = async () => {
    const { vat_hash } = await price(wish)
    const [address] = (await mall<{ address_list: { address_id: string }[] }>('member_address/address_list'))
      .address_list
    return order({ ...wish, vat_hash, address_id: address!.address_id })
  }
  // Asks without a token, so the answer is the list as shown to someone who is not signed in.
  const isOpen = async () => {
    const path = '/mall/pin-order/get-group-participant-list?group_id=7001'
    const { data } = await ask<{ data: { pin_order_sn: string }[] }>(path)
    return data.some(({ pin_order_sn }) => pin_order_sn === joined)
  }
  expect(await isOpen()).toBe(true)
  const { order_sn } = await join()
  // The elements are awaited from left to right: the place is gone from the list first, and then a
  // second attempt to join is refused. Nothing has been paid yet.
  expect([await isOpen(), (await join()).error]).toEqual([false, '团已取消'])
  // Cancelling the unpaid order frees the place again.
  cancelOrder(own().find(order => order.order_sn === order_sn)!)
  expect(await isOpen()).toBe(true)
})

it('counts the limit of a group buy over all orders of a user', async () => {
  // Each order of 3 is within the limit of 5, but two of them make 6.
  const wish = { cart_id: '220201|3', pintuan: 1, gid: 7001, address_id: '4001' }
  const { vat_hash } = await price(wish)
  expect(await order({ ...wish, vat_hash })).toHaveProperty('order_sn')
  expect((await order({ ...wish, vat_hash })).error).toBe('该商品每人限购5件')
})

it('takes a user for new as long as no order of theirs stands', async () => {
  token = await signIn('13800000002')
  // Places an order and returns the function that cancels it, so that a test can choose when each
  // one ends.
  const place = async () => {
    const created = await mall<{ order_id: string }>('member_vr_buy/buy_step3', { goods_id: 252601, quantity: 1 })
    return () => mall('member_vr_order/order_cancel', created)
  }
  const tag = async () => (await mall<{ newcomer_tag: number }>('member_account/newcomer_tag')).newcomer_tag
  // Both orders must exist before the first is cancelled. One still stands after that and the tag
  // is 3; with none left it is 1.
  const [cancelFirst, cancelSecond] = [await place(), await place()]
  await cancelFirst()
  expect(await tag()).toBe(3)
  await cancelSecond()
  expect(await tag()).toBe(1)
})

it('has a service that is bought in a group paid as such', async () => {
  const taken = vi.fn()
  whenServicePaid(taken)
  const wish = { goods_id: findSpu(2526)!.skus[0]!.id, quantity: 1, pintuan: 1, gid: 7006 }
  const { order_sn } = await mall<Created>('member_vr_buy/buy_step3', wish)
  const group = async () => {
    const path = `/mall/pin-order/get-group-detail?pin_order_sn=${order_sn}`
    return (await ask<{ data: { status: number } }>(path, undefined, token)).data.status
  }
  // The order is a group payable from the start, and its group goes from status 10 to 20 only
  // through the payment, which also calls the listener once.
  expect([findPayable(order_sn)!.kind, await group()]).toEqual(['group', 10])
  findPayable(order_sn)!.paid('card')
  expect([taken.mock.calls.length, await group()]).toEqual([1, 20])
})

it('sends the gifts of a health card by post', async () => {
  // The same sku serves as the gift in the refused wishes above.
  const { goods_info } = await mall<{ goods_info: object }>('goods/goods_detail', { goods_id: 130001 })
  expect(goods_info).toMatchObject({ is_virtual: '0' })
})

it('tells which goods are gone, and takes none of the others', async () => {
  const wish = { cart_id: '200201|1,242901|2' }
  const { vat_hash } = await price(wish)
  // Lowered after pricing, so that the shortage first shows in the second step: 2 are wanted and 1
  // is left.
  stockOf(242901).left = 1
  const before = stockOf(200201).left
  expect(await order({ ...wish, vat_hash })).toMatchObject({ is_stock: 1, datas: [[{ goods_id: '242901' }]] })
  // Missing goods end the request before any order is made, so the line that was in stock keeps
  // its count.
  expect(stockOf(200201).left).toBe(before)
})

it('takes a deposit first and the rest in its time', async () => {
  const wish = { cart_id: '200301|2' }
  const { vat_hash } = await price(wish)
  const { pay_sn } = await order({ ...wish, vat_hash })
  // The deposit is 30.00 for each of the 2 pieces.
  expect(findPayable(pay_sn)).toMatchObject({ amount: 6000, state: 'open' })
  findPayable(pay_sn)!.paid('alipay')
  expect(findPayable(pay_sn)!.state).toBe('paid')
  moveClock({ days: 7 })
  // The same pay_sn opens again for the remainder: 35800 less the 6000 already paid is 29800.
  expect(findPayable(pay_sn)).toMatchObject({ amount: 2 * 17900 - 6000, state: 'open' })
})

it('sells a flash sale at its own price, whatever the app sends', async () => {
  const { vat_hash } = await price({ cart_id: '200601|2', activity_type: 3 })
  // Sends a total and a unit price of the caller's making; seen defaults to the hash from pricing,
  // so a test can also send a wrong one.
  const commit = (total: number, seen = vat_hash) =>
    ask<Created & { message: string }>(
      '/order-api/order/docommit',
      {
        order: { order_type: 9, address_id: '4001', total, sk_freight_encrypt: seen },
        order_products: [{ sku: 200601, number: 2, price: 1, promotion_id: 8800 }],
      },
      token,
    )
  expect((await commit(1, '1-2')).message).toMatch('价格有变动')
  // The total and price of 1 are ignored, and the amount is 2 times 6900, or 13800.
  expect(findPayable((await commit(1)).pay_sn)).toMatchObject({ amount: 2 * 6900 })
})
