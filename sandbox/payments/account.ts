import { table } from '../core/state'
import { appointments } from '../data/appointments'
import { localOrders } from '../data/localOrders'
import { goodsOrders, vrOrders } from '../data/orders'
import { changeBalance } from '../data/valueCards'
import type { Payable, PayMethod, Stage } from './payables'

/** Money that one order has taken by one means; each value card counts by itself. Amounts in fen. */
interface Taking {
  /** number of the order */
  order: string
  stage?: Stage
  method: PayMethod
  /** the value card */
  card?: number
  amount: number
  /** how much of it has gone back */
  returned: number
}

const methods: Record<string, PayMethod> = { 1: 'alipay', 8: 'card' }

/** What the orders of the seed have taken. One that is cancelled has given it back. */
const takings = table<Taking>('takings', () => {
  const taking = (order: string, amount: number, isOver = false, method: PayMethod = 'wechat', stage?: Stage) => {
    return { order, stage, method, amount, returned: isOver ? amount : 0 }
  }
  const forGoods = goodsOrders.flatMap(({ order_sn, amount, presale, paid, state }) => {
    if (presale?.depositPaid) return taking(order_sn, presale.deposit, false, 'wechat', 'deposit')
    return paid ? taking(order_sn, amount, !state) : []
  })
  const forServices = vrOrders.flatMap(({ order_sn, order_amount, payment_time, order_state }) =>
    payment_time ? taking(order_sn, Math.round(Number(order_amount) * 100), order_state === '0') : [],
  )
  const forShops = localOrders.flatMap(({ orderListInfo: { orderNo, totalMoney, payMode } }) =>
    payMode === '0' ? [] : taking(orderNo, Math.round(totalMoney * 100), false, methods[payMode]),
  )
  const forVisits = appointments.flatMap(({ id, amount, pay_status }) =>
    amount && [2, 3, 4].includes(pay_status) ? taking(String(id), Math.round(amount * 100), pay_status === 4) : [],
  )
  return [...forGoods, ...forServices, ...forShops, ...forVisits]
})

const takingsOf = (order: string, stage?: Stage) =>
  takings.filter(taking => taking.order === order && (!stage || taking.stage === stage))
const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)

/** What was paid for an order, whether or not some of it has gone back. */
export const paidFor = (order: string, stage?: Stage) => sum(takingsOf(order, stage).map(({ amount }) => amount))
/** What an order still has of it. */
export const leftOf = (order: string, stage?: Stage) =>
  sum(takingsOf(order, stage).map(({ amount, returned }) => amount - returned))
export const methodOf = (order: string, stage?: Stage) => takingsOf(order, stage).at(-1)?.method

/**
 * Pays an order, or all orders of one checkout, and tells them so. `shares` is what each value card pays; the orders take
 * it one after the other.
 */
export function payFor(payable: Payable, method: PayMethod, shares = new Map<number, number>()) {
  const { orderSn, amount, parts = [{ order: orderSn, amount }] } = payable
  const sources = shares.size ? [...shares].map(([card, left]) => ({ card, left })) : [{ left: amount }]
  for (const part of parts) {
    let due = part.amount
    for (const source of sources) {
      const paid = Math.min(due, source.left)
      if (!paid) continue
      due -= paid
      source.left -= paid
      const { order, stage } = part
      takings.push({ order, stage, method, amount: paid, returned: 0, ...('card' in source && { card: source.card }) })
    }
  }
  for (const [card, share] of shares) changeBalance(card, -share)
  payable.paid(method)
}

/** Returns money to where it came from, the latest payment first, and never more than is left. Answers how much. */
export function giveBack(order: string, wanted = leftOf(order)) {
  let rest = wanted
  for (const taking of takingsOf(order).reverse()) {
    const back = Math.min(rest, taking.amount - taking.returned)
    if (back <= 0) continue
    taking.returned += back
    rest -= back
    if (taking.card) changeBalance(taking.card, back)
  }
  return wanted - rest
}
