import type { Call } from '../core'
import { asTimePasses, newId, now } from '../core/state'
import type { Address } from '../data/addresses'
import { giftBags } from '../data/giftBags'
import { findSku, takeStock } from '../data/goods'
import { type GoodsOrder, goodsOrders } from '../data/orders'
import { flashOffer, helpRequests } from '../data/promotions'
import { type User, users } from '../data/users'
import { vouchers } from '../data/vouchers'
import { offerPayables } from '../payments'
import { takeOut } from './cart'
import { addressOf, depositOf, isFreightWaived, stamp, type StoreQuote, type Wish } from './checkout'
import { returnCredit, spendCredit } from './credit'
import { isNewcomer } from './prices'
import { isRequestOpen, refundOf, requestOfLine } from './requests'

/* Orders for goods that are delivered, and what becomes of them. */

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
      periods: way.periods
        ? { interval, deliveries: Array.from({ length: way.periods }, () => ({ state: 20 })) }
        : undefined,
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
  if (!taken) returnCredit(creditLink(order))
}

const buyerOf = (order: GoodsOrder) => users.find(({ userId }) => userId === order.userId)!
/** How the account of a health card names the order. */
export const creditLink = ({ order_id }: GoodsOrder) => `r-${order_id}`

/** Ends an order: whatever it has taken is there for others again. Its money goes back by `giveBack`. */
export function endOrder(order: GoodsOrder) {
  order.state = 0
  takeStock(order.lines.map(({ sku, count }) => ({ sku, count: -count })))
  settle(order, -1)
}

/** Cancels an unpaid order. */
export function cancelOrder(order: GoodsOrder) {
  if (order.state !== 10) return false
  endOrder(order)
  return true
}

/* ---- a purchase in periods: its deliveries are shown as orders of their own, numbered after it ---- */

const DELIVERIES = 100

/** The order that was paid, for one of its deliveries too. */
export const wholeOf = (order: Pick<GoodsOrder, 'order_id'>) =>
  goodsOrders.find(({ order_id }) => [order.order_id, Math.floor(order.order_id / DELIVERIES)].includes(order_id))!

/** What the delivery of this index has of an amount, rounded so that all of them add up to it. */
const shareOf = (amount: number, index: number, count: number) =>
  Math.round((amount * (index + 1)) / count) - Math.round((amount * index) / count)

export function deliveriesOf({ periods, ...order }: GoodsOrder): GoodsOrder[] {
  if (!periods || order.state < 20) return []
  const { length } = periods.deliveries
  return periods.deliveries.map((progress, index) => {
    const order_id = order.order_id * DELIVERIES + index + 1
    const lines = order.lines.map(line => ({ ...line, total: line.price * line.count }))
    const [amount, reduced, credit, off] = [
      order.amount - order.freight,
      order.reduced,
      order.credit,
      order.voucher?.amount ?? 0,
    ].map(whole => shareOf(whole, index, length)) as [number, number, number, number]
    return {
      ...order,
      shipped: undefined,
      finished: undefined,
      delayed: undefined,
      ...progress,
      order_id,
      order_sn: `6000000000${order_id}`,
      delivery: index + 1,
      lines,
      freight: 0,
      reduced,
      credit,
      voucher: order.voucher && { ...order.voucher, amount: off },
      amount,
    }
  })
}

/** Where the state of an order is kept: for a delivery, in the order that it belongs to. */
const progressOf = (order: GoodsOrder) =>
  order.delivery ? wholeOf(order).periods!.deliveries[order.delivery - 1]! : order

/** The last of its deliveries completes a purchase in periods. */
function completePeriods(order: GoodsOrder) {
  if (order.periods?.deliveries.every(({ state }) => [0, 40].includes(state)))
    Object.assign(order, { state: 40, finished: now() })
}

/** The buyer gets back what was not sent of a purchase in periods. What is on its way still has to arrive. */
export function endDeliveries(order: GoodsOrder) {
  for (const delivery of order.periods!.deliveries) if (delivery.state === 20) delivery.state = 0
  completePeriods(order)
}

/* ---- from the store to the buyer ---- */

/** Its group is not complete yet. */
const isFilling = ({ group, state }: GoodsOrder) => state === 20 && Boolean(group && !group.complete)

/** An order can be given back as a whole until it is sent. */
export const canRefundAll = (order: GoodsOrder) =>
  order.state === 20 && !order.delivery && !order.because && !isFilling(order) && !refundOf(order.order_id)

/** A paid order leaves the store; of a purchase in periods, the next delivery. */
export function shipOrder(order: GoodsOrder): boolean {
  const next = order.periods && deliveriesOf(order).find(({ state }) => state === 20)
  if (next) return shipOrder(next)
  const whole = wholeOf(order)
  if (order.periods || order.state !== 20 || isFilling(order) || isRequestOpen(whole.order_sn)) return false
  const sent = { state: 30, shipped: now() } as const
  Object.assign(progressOf(order), sent)
  if (whole.state === 20) Object.assign(whole, sent)
  return true
}

/** The buyer has a shipped order in their hands. */
export function receiveOrder(order: GoodsOrder) {
  if (order.state !== 30 || order.periods) return false
  Object.assign(progressOf(order), { state: 40, finished: now() })
  completePeriods(wholeOf(order))
  return true
}

/** The buyer gets more time to receive an order, once. */
export function delayOrder(order: GoodsOrder) {
  if (order.state !== 30 || order.periods || order.delayed) return false
  progressOf(order).delayed = true
  return true
}

/* ---- all orders ---- */

/** When an unpaid order has to be paid, in ms; of a presale first the deposit, then the rest. */
export const payUntil = ({ created, presale, until = created + PATIENCE }: GoodsOrder) =>
  presale?.depositPaid ? presale.restUntil * 1000 : until

// who has waited too long is cancelled
asTimePasses(() => {
  for (const order of goodsOrders) if (now() >= payUntil(order)) cancelOrder(order)
})

/** The newest first. */
export const ordersOf = (user: User) =>
  goodsOrders.filter(({ userId }) => userId === user.userId).sort((a, b) => b.created - a.created)

/** An order or a delivery, by its id or its number. */
export const orderOf = (number: unknown) =>
  goodsOrders
    .flatMap(order => [order, ...deliveriesOf(order)])
    .find(({ order_id, order_sn }) => [String(order_id), order_sn].includes(String(number)))
export function findOrder(user: User, number: unknown) {
  const order = orderOf(number)
  return order?.userId === user.userId ? order : undefined
}

/* ---- its money, in fen ---- */

/** Fen to pay now. */
export function dueOf({ state, presale, amount }: GoodsOrder) {
  if (state !== 10) return 0
  return presale ? (presale.depositPaid ? amount - presale.deposit : presale.deposit) : amount
}

/** Takes what is due as paid; of a presale the deposit first, then the rest. */
function payOrder(order: GoodsOrder) {
  if (order.state !== 10) return
  if (order.presale && !order.presale.depositPaid) order.presale.depositPaid = now()
  else {
    Object.assign(order, { state: 20, paid: now() })
    const goods = order.lines.reduce((sum, { total }) => sum + total, 0)
    const link = creditLink(order)
    spendCredit(buyerOf(order), { name: '处方粮抵扣', full: goods, credit: order.credit, link })
  }
}

/** What of the price of a line can be given back: its share of what was paid, without the freight. */
export function leftOfLine(order: GoodsOrder, { rec_id }: { rec_id: number }): number {
  const { lines, amount, freight, periods } = order
  if (!periods && requestOfLine(order.order_id, rec_id)?.state === 30) return 0
  const goods = lines.reduce((sum, { total }) => sum + total, 0)
  // rounded as a sum, so that all shares add up to what was paid
  const paidUpTo = (end: number) =>
    Math.round(((amount - freight) * lines.slice(0, end).reduce((sum, { total }) => sum + total, 0)) / (goods || 1))
  const index = lines.findIndex(line => line.rec_id === rec_id)
  const share = paidUpTo(index + 1) - paidUpTo(index)
  if (!periods) return share
  const waiting = deliveriesOf(order).filter(({ state }) => state === 20)
  return waiting.reduce((sum, delivery) => sum + leftOfLine(delivery, { rec_id }), 0)
}

const stageOf = ({ presale }: GoodsOrder) => presale && (presale.depositPaid ? 'rest' : 'deposit')

offerPayables(number => {
  const orders = goodsOrders.filter(({ order_sn, pay_sn }) => [order_sn, pay_sn].includes(number))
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
    parts: orders.map(order => ({ order: order.order_sn, amount: dueOf(order), stage: stageOf(order) })),
    state: state === 10 && !early ? 'open' : state ? 'paid' : 'closed',
    paid: () => orders.forEach(payOrder),
  }
})
