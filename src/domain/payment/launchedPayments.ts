import { getStorageSync, setStorageSync } from '@/platform/storage'
import { session } from '@/utils/appRequest/session'
import type { Id } from '@/utils/wire'

/*
 * Payments for which the user has gone to a pay app and whose result is not known yet. They outlast a restart, since
 * the phone may end our app meanwhile, and each belongs to its user: whoever signs in again still does not pay twice.
 */
interface Launched {
  userId?: Id
  /** see `dueOf` */
  order: string
  id: Id
}

interface Due {
  orderSn?: Id
  paySn?: Id
  pintuan?: unknown
  deposit?: unknown
}
/**
 * What a payment settles: all orders of its payment number, and the deposit of a presale apart from the rest. Group buys
 * are paid under the order's number.
 */
export const dueOf = ({ orderSn, paySn, pintuan, deposit }: Due) =>
  `${(pintuan ? orderSn : paySn) || orderSn || paySn || ''}${deposit ? ' deposit' : ''}`

const KEY = 'launchedPayment'

const isOf = (order: Id) => {
  const { userId } = session.user()
  return (payment: Launched) => payment.order === String(order) && payment.userId === userId
}
function payments(): Launched[] {
  const kept = getStorageSync<Launched[]>(KEY)
  return Array.isArray(kept) ? kept : []
}

/** The number under which the payment service knows the unsettled payment of an order. */
export const launchedPayment = (order: Id = '') => payments().find(isOf(order))?.id

export function forgetPayment(order: Id = '') {
  const isSettled = isOf(order)
  setStorageSync(
    KEY,
    payments().filter(payment => !isSettled(payment)),
  )
}

export function rememberPayment(order: Id = '', id: Id) {
  forgetPayment(order)
  const { userId } = session.user()
  setStorageSync(KEY, [...payments(), { userId, order: String(order), id } satisfies Launched])
}
