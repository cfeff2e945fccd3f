import type { MallOrder, MallOrderGroup, OrderGoods, OrderPromotion } from '../../src/domain/order/mallOrders'
import { now, time, timeText } from '../core/state'
import { writtenEvaluations } from '../data/evaluations'
import { findSku, pictureOf, specText } from '../data/goods'
import type { GoodsOrder } from '../data/orders'
import { bundles, presents } from '../data/promotions'
import { leftOf, methodOf, paidFor, type PayMethod, type Stage } from '../payments'
import { deliveries } from './checkout'
import { parts } from './goodsPage'
import { canRefundAll, deliveriesOf, dueOf, leftOfLine, payUntil, wholeOf } from './orders'
import { yuan } from './records'
import { refundOf, requestOfLine } from './requests'
import { storeName } from './stores'

/* Orders for goods as the mall writes them. Amounts are yuan texts. */

const names = { 0: '已取消', 10: '待付款', 20: '待发货', 30: '待收货', 40: '交易完成' }
/** A presale whose rest was never paid is not cancelled but over. */
const nameOf = ({ state, presale, paid }: GoodsOrder) =>
  state === 0 && presale?.depositPaid && !paid ? '已完成' : names[state]

/** For so long after the payment a store sorts out from where the goods are sent. */
const SPLITTING = 60_000
/**
 * Where an order comes from that was split; "0" for one that was not, or that went out as one parcel. A purchase in
 * periods is split as long as some of its deliveries wait, which is how long the app lets the buyer give them back.
 */
function fatherOf({ state, paid = 0, lines, periods, pay_sn }: GoodsOrder) {
  const isWaiting = periods ? periods.deliveries.some(delivery => delivery.state === 20) : state === 20
  const isSplit = isWaiting ? now() - paid > SPLITTING : state > 20 && lines.length > 1
  return isSplit ? pay_sn : '0'
}

const at = (ms?: number) => (ms ? timeText(time(ms)) : '')
const secondsLeft = (order: GoodsOrder) =>
  order.state === 10 ? Math.max(0, Math.ceil((payUntil(order) - now()) / 1000)) : 0

const methods = { card: '储值卡支付', alipay: '支付宝', wechat: '微信支付' }
const meansOf = (method?: PayMethod) => (method ? methods[method] : '')

function shownLine(order: GoodsOrder, line: GoodsOrder['lines'][number]) {
  const { rec_id, sku: id, count, price } = line
  const sku = findSku(id)!
  // what was delivered can go back, once; a gift was not paid
  const canGoBack = order.state >= 30 && !order.because && !requestOfLine(order.order_id, rec_id)
  return {
    rec_id,
    goods_id: id,
    goods_name: `${sku.spu.brand} ${sku.spu.name}`,
    goods_spec: specText(sku),
    image_url: pictureOf(sku),
    goods_image_url: pictureOf(sku),
    goods_price: yuan(price),
    goods_num: count,
    goods_pay_price: yuan(leftOfLine(order, line)),
    promotion_type: 0,
    group_goods_list: bundles.has(sku.spu.id) ? parts(sku.spu) : [],
    extend_refund: { refund_state: '0' },
    refund: canGoBack ? 1 : 0,
  } satisfies OrderGoods & Record<string, unknown>
}

function stages({ order_sn, presale, amount, paid }: GoodsOrder) {
  if (!presale) return undefined
  const refunded = (stage: Stage) => (paidFor(order_sn, stage) && !leftOf(order_sn, stage) ? '已退款' : '')
  return {
    activity_type: 1,
    pre_info: {
      deposit: yuan(presale.deposit),
      rest: yuan(amount - presale.deposit),
      is_pay_deposit: Boolean(presale.depositPaid),
      is_pay_reset: Boolean(paid),
      rest_begin_date: at(presale.restFrom * 1000),
      rest_end_date: at(presale.restUntil * 1000),
      rest_begin_date_int: presale.restFrom,
      deposit_pay_time: at(presale.depositPaid),
      rest_pay_time: at(paid),
      deposit_pay_type: meansOf(methodOf(order_sn, 'deposit')),
      rest_pay_type: meansOf(methodOf(order_sn, 'rest')),
      deposit_refund_status: refunded('deposit'),
      rest_refund_status: refunded('rest'),
    },
  } satisfies Partial<MallOrder>
}

/** Something was written that nothing was added to yet. */
const canAddTo = ({ evaluations }: GoodsOrder) =>
  writtenEvaluations.some(({ id, again }) => evaluations?.includes(id) && !again)

/** An order for its list and its page. Amounts are yuan texts. */
export function shownOrder(order: GoodsOrder) {
  const { state, lines, periods, address } = order
  const refund = refundOf(order.order_id)
  const goods = lines.map(line => shownLine(order, line))
  const { order_sn: account } = wholeOf(order)
  const presented = lines.flatMap(({ sku, count }) => {
    const present = findSku(presents.get(findSku(sku)!.spu.id))
    return present ? [{ goods_id: present.id, goods_name: present.spu.name, goods_num: count }] : []
  })
  return {
    order_id: order.order_id,
    order_sn: order.order_sn,
    pay_sn: order.pay_sn,
    // only some orders have passed the data centre, which counts them anew
    datacenter_order_sn: order.order_id % 2 ? `77${order.order_id}` : '0',
    store_name: storeName(order.store),
    order_state: String(state),
    state_desc: nameOf(order),
    order_type: order.group ? 4 : 1,
    activity_type: 0,
    order_father: fatherOf(order),
    first_order: order.first ? '1' : '0',
    refund_state: '0',
    if_lock: refund?.state === 1 ? 1 : 0,
    if_deliver: state > 20 ? 1 : 0,
    if_receive: state === 30 && !periods ? 1 : 0,
    if_delay: state === 30 && !periods && !order.delayed ? 1 : 0,
    if_refund_cancel: canRefundAll(order) ? 1 : 0,
    if_evaluation: state === 40 && !order.evaluations && !order.delivery ? 1 : 0,
    if_evaluation_again: canAddTo(order) ? 1 : 0,
    goods_amount: yuan(lines.reduce((sum, { total }) => sum + total, 0)),
    shipping_fee: yuan(order.freight),
    voucher_price: yuan(order.voucher?.amount ?? 0),
    seller_discount_price: '0.00',
    order_amount: yuan(order.amount),
    real_pay_amount: yuan(dueOf(order) || (order.delivery ? order.amount : paidFor(account))),
    promotion: [
      ...(order.reduced ? [['商城满减', yuan(order.reduced), null] satisfies OrderPromotion] : []),
      ...(order.credit ? [['服务金额度抵扣', yuan(order.credit), null] satisfies OrderPromotion] : []),
    ],
    payment_name: meansOf(methodOf(account)),
    add_time: at(order.created),
    payment_time: at(order.paid),
    shipping_time: at(order.shipped),
    finnshed_time: at(order.finished),
    order_tips_time: secondsLeft(order),
    reciver_name: address.name,
    reciver_phone: address.phone,
    reciver_addr: address.text,
    order_message: order.message,
    goods_list: goods,
    extend_order_goods: goods,
    zengpin_list: presented,
    ...stages(order),
    ...(periods && {
      is_head: '1',
      cycle_info: deliveries(periods.deliveries.length, periods.interval, order.paid).map((planned, index) =>
        state && periods.deliveries[index]!.state ? planned : { ...planned, delivery_info: '已取消' },
      ),
      delivery_interval: periods.interval,
      cycle_price: yuan(lines[0]!.price),
      cycle_order: deliveriesOf(order).map(({ order_id, state }, index) => {
        return { order_id, pay_sn: order.pay_sn, push_type: index + 1, state_desc: names[state] }
      }),
    }),
  } satisfies MallOrder & Record<string, unknown>
}

/** Orders that are paid together stand together. */
export function shownGroups(orders: GoodsOrder[]) {
  const groups = new Map<string, GoodsOrder[]>()
  for (const order of orders) groups.set(order.pay_sn, [...(groups.get(order.pay_sn) ?? []), order])
  return [...groups].map(([pay_sn, list]) => ({
    pay_sn,
    // some of them may have been cancelled
    order_tips_time: Math.max(...list.map(secondsLeft)),
    order_list: list.map(shownOrder),
  })) satisfies MallOrderGroup[]
}
