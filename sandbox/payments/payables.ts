/*
 * What payment has to know of an order. It keeps no orders of its own: every subject that has orders registers a look-up
 * for them, once:
 *
 *     offerPayables(number => {
 *       const order = orders.find(({ order_sn, pay_sn }) => [order_sn, pay_sn].includes(number))
 *       return order && {
 *         orderSn: order.order_sn,
 *         userId: order.userId,
 *         kind: 'mall',
 *         title: order.goods[0].goods_name,
 *         amount: order.amount,
 *         state: order.order_state === 10 ? 'open' : order.order_state ? 'paid' : 'closed',
 *         paid: method => payOrder(order, method),
 *       }
 *     })
 *
 * The app then pays the order in the cashier and the checkstand by any number that the look-up finds. `paid` is called
 * when an "open" order is paid, and has to change its state.
 */

/** `group`: an order of a group that buys together; `shop`: a local delivery */
export type PayableKind = 'mall' | 'mallVr' | 'vip' | 'group' | 'shop' | 'appointment'
export type PayMethod = 'card' | 'alipay' | 'wechat'
/** the two payments of a presale */
export type Stage = 'deposit' | 'rest'

export interface Payable {
  orderSn: string
  /** the user who ordered it; other users cannot pay it */
  userId: string
  kind: PayableKind
  /** what the pay apps show */
  title: string
  /** fen to pay now, as the order computes it; an amount that the client sends is ignored */
  amount: number
  /** what each order gets of it, where several are paid together or one in two stages */
  parts?: { order: string; amount: number; stage?: Stage }[]
  /** only an open order can be paid; a presale is open twice */
  state: 'open' | 'paid' | 'closed'
  /** shop of a local order, whose own value cards can pay too */
  financeCode?: string
  paid: (method: PayMethod) => void
}

type LookUp = (number: string) => Payable | undefined
const lookUps: LookUp[] = []

export const offerPayables = (find: LookUp) => void lookUps.push(find)

export function findPayable(number: string) {
  for (const find of lookUps) {
    const order = number && find(number)
    if (order) return order
  }
  return undefined
}
