import { type Call, newId, table } from '../core'
import { payFor } from './account'
import { findPayable, type PayableKind, type PayMethod } from './payables'

/** An attempt to pay an order. The app pays it and asks for its result by its id. */
export interface Payment {
  id: string
  /** the number that the order was found by */
  order: string
  userId: string
  amount: number
  method?: PayMethod
}

const payments = table<Payment>('payments')

/** Begins to pay an order of the signed-in user, or continues a payment begun before. */
export function beginPayment({ me, refuse }: Call, number: string, kinds: PayableKind[]) {
  const order = findPayable(number)
  if (order?.userId !== me.userId || !kinds.includes(order.kind)) throw refuse('订单不存在')
  if (order.state !== 'open')
    throw refuse(order.state === 'paid' ? '订单已支付，请勿重复支付' : '订单已取消，请重新下单')
  const { amount } = order
  const begun = payments.find(payment => payment.order === number && !payment.method && payment.amount === amount)
  const payment = begun ?? { id: `P${newId()}`, order: number, userId: me.userId, amount }
  if (!begun) payments.push(payment)
  return { payment, order }
}

export const findPayment = (id: string, userId?: string) =>
  payments.find(payment => payment.id === id && (!userId || payment.userId === userId))

/** The order of a payment, if this amount is still due. A presale has two: first the deposit, then the rest. */
export function dueOrder({ order: number, method, amount }: Payment) {
  const order = findPayable(number)
  return !method && order?.state === 'open' && order.amount === amount ? order : undefined
}

/** Pays the order of a payment; false if it can no longer be paid. `shares` is what each value card pays. */
export function settle(payment: Payment, method: PayMethod, shares?: Map<number, number>) {
  const order = dueOrder(payment)
  if (!order) return false
  payment.method = method
  payFor(order, method, shares)
  return true
}
