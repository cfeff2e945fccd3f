import { type Call, newId, subject, timeText } from '../core'
import { findSku, fullName, pictureOf, specText, takeStock } from '../data/goods'
import { type MallVrOrder, vrOrders } from '../data/orders'
import { offerPayables } from '../payables'
import { priceOf, refusalOf, sumOf, type Way } from '../shop/prices'
import { yuan } from '../shop/records'

/* Buying a service, which the buyer redeems in a hospital. */

/** The app then offers to buy without the offer. */
const WITHOUT_OFFER = 401
const NEWCOMER = 2

function readWish({ me, text, number, refuse }: Call, count: number) {
  const sku = findSku(text('cart_id') || text('goods_id'))
  if (!sku?.spu.service) throw refuse('商品不存在')
  const way: Way = { group: number('pintuan') === 1 }
  const refused = refusalOf(sku, count, me, undefined, way)
  if (refused) throw refuse(refused)
  return { sku, way, price: priceOf(sku, me, undefined, way) }
}

offerPayables(number => {
  const order = vrOrders.find(({ order_sn }) => order_sn === number)
  if (!order) return undefined
  return {
    orderSn: order.order_sn,
    userId: order.userId,
    kind: 'mallVr',
    title: order.goods_name,
    amount: Math.round(Number(order.order_amount) * 100),
    state: order.order_state === '10' ? 'open' : order.order_state === '0' ? 'closed' : 'paid',
    paid: method =>
      Object.assign(order, {
        state_desc: '已支付',
        order_state: '20',
        payment_name: { card: '储值卡支付', alipay: '支付宝', wechat: '微信支付' }[method],
        payment_time: timeText(),
        code_list: [{ vr_code: `6608${order.order_id}`, vr_state: '0', vr_code_desc: '一年内有效', qr_pic_url: '' }],
      } satisfies Partial<MallVrOrder>),
  }
})

export default subject({
  'mall member_vr_buy/buy_step1': call => {
    const { price } = readWish(call, call.number('quantity', 1))
    if (call.number('activity_type') === NEWCOMER && price.kind !== 'newcomer')
      return call.refuse('您已享受过新人专享价，可以原价购买', 400, { action: WITHOUT_OFFER })
    return {}
  },

  'mall member_vr_buy/buy_step3': call => {
    const { me, number, refuse } = call
    const count = number('quantity', 1)
    const { sku, way } = readWish(call, count)
    if (takeStock([{ sku: sku.id, count }]).short.length) return refuse('库存不足')
    const order_id = newId()
    const amount = yuan(sumOf(sku, count, me, undefined, way))
    vrOrders.unshift({
      userId: me.userId,
      order_id,
      order_sn: `9000000000${order_id}`,
      store_name: 'Tavro商城',
      order_type: '1',
      state_desc: '待付款',
      order_state: '10',
      order_tips_time: 1800,
      goods_id: sku.id,
      goods_commonid: sku.spu.id,
      goods_name: fullName(sku),
      goods_image_url: pictureOf(sku),
      goods_spec: specText(sku),
      goods_price: yuan(priceOf(sku, me, undefined, way).amount),
      goods_num: count,
      order_amount: amount,
      payment_name: '',
      add_time: timeText(),
      payment_time: '',
      finnshed_time: '',
      code_list: [],
      if_evaluation: false,
    })
    me.newcomerTag = 3
    return { order_id, order_sn: vrOrders[0]!.order_sn, can_pay_by_card: 1 }
  },
})
