/*
 * What payment has to know of an order. Payment keeps no orders of its own: whoever does offers a look-up, once, beside
 * the subject, and the orders stay where they are:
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
 * The app then pays it in the cashier and the checkstand by any number that the look-up knows. `paid` is called once
 * for each time that the state is "open"; it has to change that state.
 */

/** `group`: an order of a group that buys together; `shop`: a local delivery */
export type PayableKind = 'mall' | 'mallVr' | 'vip' | 'group' | 'shop' | 'appointment'
export type PayMethod = 'card' | 'alipay' | 'wechat'

export interface Payable {
  orderSn: string
  /** who has to pay it; nobody else can */
  userId: string
  kind: PayableKind
  /** what the pay apps show */
  title: string
  /** fen to pay now, as the order reckons it: what an app sends is never asked */
  amount: number
  /** only an open one takes money; a presale is open twice */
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
