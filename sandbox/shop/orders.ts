import type { Call } from '../core'
import { newId, now, time, timeText } from '../core/state'
import type { Address } from '../data/addresses'
import { giftBags } from '../data/giftBags'
import { writtenEvaluations } from '../data/evaluations'
import { findSku, pictureOf, specText, takeStock } from '../data/goods'
import { type GoodsOrder, goodsOrders } from '../data/orders'
import { refundOf } from '../data/refunds'
import { bundles, flashOffer, helpRequests, presents } from '../data/promotions'
import { type User, users } from '../data/users'
import { vouchers } from '../data/vouchers'
import { offerPayables } from '../payables'
import { takeOut } from './cart'
import { addressOf, deliveries, depositOf, isFreightWaived, stamp, type StoreQuote, type Wish } from './checkout'
import { parts } from './goodsPage'
import { isNewcomer } from './prices'
import { yuan } from './records'
import { stores } from './stores'

/* Orders for goods that are delivered: what becomes of them, and how the mall writes them. */

/** Unpaid orders are cancelled after this time. */
const PATIENCE = 30 * 60_000

export interface Delivery {
  address: Address
  /** by store */
  messages: Map<number, string>
  /** days between the deliveries of a period purchase */
  interval?: number
  /** the group buy, and the number of the group that is joined */
  gid?: number
  joined?: string
}

/** Makes an order for each store out of what was priced; none, and nothing is taken, when pieces are missing. */
export function placeOrders(
  quotes: StoreQuote[],
  wish: Wish,
  { address, messages, interval = 30, joined = '', gid = 0 }: Delivery,
) {
  const { user, way, gift, power } = wish
  const { short } = takeStock(wish.lines.map(({ sku, count }) => ({ sku: sku.id, count })))
  if (short.length) return []

  const deposit = depositOf(wish)
  const pay_sn = `5000000000${newId()}`
  const first = isNewcomer(user)
  const created = now()
  const orders = quotes.map((part): GoodsOrder => {
    const order_id = newId()
    return {
      order_id,
      // a group has one number for its order and its payment
      order_sn: way.group ? pay_sn : `6000000000${order_id}`,
      pay_sn,
      userId: user.userId,
      store: part.store.id,
      state: gift ? 20 : 10,
      lines: part.lines.map(({ sku, count, total }) => {
        return { rec_id: newId(), sku: sku.id, count, price: Math.round(total / count / (way.periods ?? 1)), total }
      }),
      freight: isFreightWaived(wish) ? 0 : part.freight,
      reduced: part.reduced,
      credit: part.credit,
      voucher: part.voucher && { id: part.voucher.id, amount: part.off },
      amount: part.total - (isFreightWaived(wish) ? part.freight : 0),
      address: {
        name: address.true_name,
        phone: address.mob_phone,
        text: `${address.area_info} ${address.address_desc} ${address.map_address}${address.house_info}`,
      },
      message: messages.get(part.store.id) ?? '',
      presale: deposit && { deposit: deposit.deposit, restFrom: deposit.restFrom, restUntil: deposit.restUntil },
      periods: way.periods ? { count: way.periods, interval } : undefined,
      group: way.group ? { gid, joined } : undefined,
      cid: way.cid,
      power: way.help ? power : undefined,
      because: gift || undefined,
      first,
      created,
    }
  })
  goodsOrders.push(...orders)

  for (const order of orders) settle(order, 1)
  if (wish.fromCart) takeOut(user, ({ sku }) => wish.lines.some(line => line.sku.id === sku))
  return orders
}

/** What comes with an order beside the goods; `seen` is the stamp of the price that the buyer has seen. */
type Sent = Omit<Delivery, 'address'> & { address: string; seen: string }

/** Makes the orders of a wish, all at the price that the buyer has seen. */
export function orderAsSeen(
  { me, refuse }: Call,
  wish: Wish,
  quotes: StoreQuote[],
  { address: id, seen, ...more }: Sent,
) {
  const address = addressOf(me, id)
  if (address?.address_id !== id) throw refuse('请先添加收货地址')
  if (stamp(quotes) !== seen) throw refuse('商品价格有变动，请确认后重新提交')
  const [first] = placeOrders(quotes, wish, { ...more, address })
  if (!first) throw refuse('库存不足')
  return { order_id: first.order_id, order_sn: first.order_sn, pay_sn: first.pay_sn }
}

/** What an order takes besides the stock, or gives back with −1. */
function settle(order: GoodsOrder, sign: 1 | -1) {
  const taken = sign === 1
  const voucher = vouchers.find(({ id }) => id === order.voucher?.id)
  if (voucher) voucher.order = taken ? order.order_sn : undefined
  for (const { sku, count } of order.lines) {
    const offer = flashOffer(order.cid, sku)
    if (offer) offer.left -= sign * count
    const bag = order.because && giftBags.find(({ goods_id }) => goods_id === sku)
    if (bag) bag.stock -= sign * count
  }
  const request = helpRequests.find(({ id }) => id === order.power)
  if (request) request.status = taken ? 2 : 1
  const user = users.find(({ userId }) => userId === order.userId)
  if (user && order.first) user.newcomerTag = taken ? 3 : 1
}

/** Ends an unpaid order and puts everything back. */
export function cancelOrder(order: GoodsOrder) {
  if (order.state !== 10) return false
  order.state = 0
  takeStock(order.lines.map(({ sku, count }) => ({ sku, count: -count })))
  settle(order, -1)
  return true
}

/** A paid order leaves the store. */
export function shipOrder(order: GoodsOrder) {
  if (order.state !== 20) return false
  Object.assign(order, { state: 30, shipped: now() })
  return true
}

/** The deliveries of a period purchase are orders of their own, numbered after it. */
const DELIVERIES = 100

/** The buyer has a shipped order in their hands. */
export function receiveOrder(order: GoodsOrder) {
  if (order.state !== 30) return false
  const whole =
    order.delivery && goodsOrders.find(({ order_id }) => order_id === Math.floor(order.order_id / DELIVERIES))
  Object.assign(whole || order, { finished: now() }, !whole && { state: 40 })
  return true
}

/** When an unpaid order has to be paid, in ms. */
export const payUntil = ({ created, until = created + PATIENCE }: GoodsOrder) => until
const isWaiting = (order: GoodsOrder) =>
  now() < (order.presale?.depositPaid ? order.presale.restUntil * 1000 : payUntil(order))

/** All orders as they stand now: who has waited too long is cancelled. */
function currentOrders() {
  for (const order of goodsOrders) if (order.state === 10 && !isWaiting(order)) cancelOrder(order)
  return goodsOrders
}
export const groupOrders = () => currentOrders().filter(({ group }) => group)
/** The newest first. */
export const ordersOf = (user: User) =>
  currentOrders()
    .filter(({ userId }) => userId === user.userId)
    .sort((a, b) => b.created - a.created)
export const findOrder = (user: User, number: unknown) =>
  ordersOf(user).find(({ order_id, order_sn }) => [String(order_id), order_sn].includes(String(number))) ??
  findDelivery(user, Number(number))

function findDelivery(user: User, number: number) {
  const whole = ordersOf(user).find(({ order_id }) => order_id === Math.floor(number / DELIVERIES))
  return whole && deliveriesOf(whole).find(({ order_id }) => order_id === number)
}
function deliveriesOf({ periods, ...order }: GoodsOrder): GoodsOrder[] {
  if (!periods || order.state < 20) return []
  const lines = order.lines.map(line => ({ ...line, total: line.price * line.count }))
  const amount = lines.reduce((sum, { total }) => sum + total, 0)
  return Array.from({ length: periods.count }, (_, index) => {
    const order_id = order.order_id * DELIVERIES + index + 1
    // the first one goes out at once, the others wait for their month
    const state = index ? 20 : order.finished ? 40 : order.state
    return { ...order, order_id, order_sn: `6000000000${order_id}`, state, lines, amount, delivery: index + 1 }
  })
}

/** Fen to pay now. */
export function dueOf({ state, presale, amount }: GoodsOrder) {
  if (state !== 10) return 0
  return presale ? (presale.depositPaid ? amount - presale.deposit : presale.deposit) : amount
}

/** Takes the money that is due; of a presale the deposit first, then the rest. */
export function payOrder(order: GoodsOrder, method: string) {
  if (order.state !== 10) return
  order.method = method
  if (order.presale && !order.presale.depositPaid) order.presale.depositPaid = now()
  else Object.assign(order, { state: 20, paid: now() })
}

offerPayables(number => {
  const orders = currentOrders().filter(({ order_sn, pay_sn }) => [order_sn, pay_sn].includes(number))
  // what is paid together may have been paid or cancelled in part
  const first = orders.find(({ state }) => state === 10) ?? orders[0]
  if (!first) return undefined
  const { presale, state, group, userId, order_sn, lines } = first
  const early = presale?.depositPaid && now() < presale.restFrom * 1000
  return {
    orderSn: order_sn,
    userId,
    kind: group ? 'group' : 'mall',
    title: findSku(lines[0]!.sku)!.spu.name,
    amount: orders.reduce((sum, order) => sum + dueOf(order), 0),
    state: state === 10 && !early ? 'open' : state ? 'paid' : 'closed',
    paid: method => orders.forEach(order => payOrder(order, method)),
  }
})

// ------------------------------------------------------------------------------------------------- as the mall writes it

const names = { 0: '已取消', 10: '待付款', 20: '待发货', 30: '待收货', 40: '交易完成' }
/** A presale whose rest was never paid is not cancelled but over. */
const nameOf = ({ state, presale }: GoodsOrder) => (state === 0 && presale?.depositPaid ? '已完成' : names[state])

/** For so long after the payment a store sorts out from where the goods are sent. */
const SPLITTING = 60_000
/** Where an order comes from that was split; "0" for one that was not, or that went out as one parcel. */
function fatherOf({ state, paid = 0, lines, pay_sn }: GoodsOrder) {
  const isSplit = state === 20 ? now() - paid > SPLITTING : state > 20 && lines.length > 1
  return isSplit ? pay_sn : '0'
}

const methods: Record<string, string> = { card: '储值卡支付', alipay: '支付宝', wechat: '微信支付' }
const at = (ms?: number) => (ms ? timeText(time(ms)) : '')
const secondsLeft = (order: GoodsOrder) =>
  order.state === 10 && !order.presale?.depositPaid ? Math.max(0, Math.ceil((payUntil(order) - now()) / 1000)) : 0

function shownLine({ rec_id, sku: id, count, price, total }: GoodsOrder['lines'][number]) {
  const sku = findSku(id)!
  return {
    rec_id,
    goods_id: id,
    goods_name: `${sku.spu.brand} ${sku.spu.name}`,
    goods_spec: specText(sku),
    image_url: pictureOf(sku),
    goods_image_url: pictureOf(sku),
    goods_price: yuan(price),
    goods_num: count,
    goods_pay_price: yuan(total),
    promotion_type: 0,
    group_goods_list: bundles.has(sku.spu.id) ? parts(sku.spu) : [],
    extend_refund: { refund_state: '0' },
  }
}

function stages({ presale, amount, state, method, paid }: GoodsOrder) {
  if (!presale) return {}
  const [first, second] = [presale.depositPaid, paid]
  return {
    activity_type: 1,
    pre_info: {
      deposit: yuan(presale.deposit),
      rest: yuan(amount - presale.deposit),
      is_pay_deposit: Boolean(first),
      is_pay_reset: state > 10,
      rest_begin_date: at(presale.restFrom * 1000),
      rest_end_date: at(presale.restUntil * 1000),
      rest_begin_date_int: presale.restFrom,
      deposit_pay_time: at(first),
      rest_pay_time: at(second),
      deposit_pay_type: first ? methods[method!] : '',
      rest_pay_type: second ? methods[method!] : '',
    },
  }
}

/** Something was written that nothing was added to yet. */
const canAddTo = ({ evaluations }: GoodsOrder) =>
  writtenEvaluations.some(({ id, again }) => evaluations?.includes(id) && !again)

/** An order for its list and its page. Amounts are yuan texts. */
export function shownOrder(order: GoodsOrder) {
  const { state, lines, periods, address } = order
  const refund = refundOf(order.order_id)
  // what was delivered can go back, once
  const goods = lines.map(line => ({ ...shownLine(line), refund: state >= 30 && !refund ? 1 : 0 }))
  const presented = lines.flatMap(({ sku, count }) => {
    const present = findSku(presents.get(findSku(sku)!.spu.id))
    return present ? [{ goods_id: present.id, goods_name: present.spu.name, goods_num: count }] : []
  })
  return {
    order_id: order.order_id,
    order_sn: order.order_sn,
    pay_sn: order.pay_sn,
    datacenter_order_sn: '0',
    store_name: stores.find(({ id }) => id === order.store)!.name,
    order_state: String(state),
    state_desc: nameOf(order),
    order_type: order.group ? 4 : 1,
    activity_type: 0,
    order_father: fatherOf(order),
    first_order: order.first ? '1' : '0',
    refund_state: '0',
    if_lock: refund?.state === 1 ? 1 : 0,
    if_deliver: state > 20 ? 1 : 0,
    if_receive: state === 30 ? 1 : 0,
    if_delay: state === 30 && !order.delayed ? 1 : 0,
    if_refund_cancel: state === 20 && !refund && !order.delivery ? 1 : 0,
    if_evaluation: state === 40 && !order.evaluations && !order.delivery ? 1 : 0,
    if_evaluation_again: canAddTo(order) ? 1 : 0,
    goods_amount: yuan(lines.reduce((sum, { total }) => sum + total, 0)),
    shipping_fee: yuan(order.freight),
    voucher_price: yuan(order.voucher?.amount ?? 0),
    seller_discount_price: '0.00',
    order_amount: yuan(order.amount),
    real_pay_amount: yuan(dueOf(order) || order.amount),
    promotion: [
      ...(order.reduced ? [['商城满减', yuan(order.reduced), null]] : []),
      ...(order.credit ? [['服务金额度抵扣', yuan(order.credit), null]] : []),
    ],
    payment_name: order.method ? methods[order.method] : '',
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
      cycle_info: deliveries(periods.count, periods.interval),
      delivery_interval: periods.interval,
      cycle_price: yuan(lines[0]!.price),
      cycle_order: deliveriesOf(order).map(({ order_id, delivery, state }) => {
        return { order_id, pay_sn: order.pay_sn, push_type: delivery, state_desc: names[state] }
      }),
    }),
  }
}

/** Orders that are paid together stand together. */
export function shownGroups(orders: GoodsOrder[]) {
  const groups = new Map<string, GoodsOrder[]>()
  for (const order of orders) groups.set(order.pay_sn, [...(groups.get(order.pay_sn) ?? []), order])
  return [...groups].map(([pay_sn, list]) => ({
    pay_sn,
    order_tips_time: secondsLeft(list[0]!),
    order_list: list.map(shownOrder),
  }))
}
