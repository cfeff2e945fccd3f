import type { OrderRefund } from '../../src/domain/order/mallOrders'
import { localRefunds } from '../data/localRefunds'
import { refunds, serviceRefunds } from '../data/refunds'

const [ASKED, GRANTED] = [1, 2]
const CLOSED = 51

/**
 * Whether somebody has yet to decide about money that is asked back for an order, named by its number. Until then the
 * order is neither cancelled, shipped nor redeemed, and its buyer cannot leave a group.
 */
export const isRequestOpen = (order: string) =>
  refunds.some(({ order_sn, state }) => order_sn === order && state < 30) ||
  serviceRefunds.some(({ order_sn, state }) => order_sn === order && state === 1) ||
  localRefunds.some(({ order_sn, status }) => order_sn === order && status !== 2 && status !== 3)

/** The latest request for an order of the mall that was not refused or taken back, as the order's record holds it. */
export function refundOf(order_id: unknown): OrderRefund | undefined {
  const wanted = Number(order_id)
  const found = refunds.findLast(refund => refund.order_id === wanted && refund.state !== CLOSED)
  if (found) return { refund_id: found.refund_id, state: found.state === 30 ? GRANTED : ASKED }
  const service = serviceRefunds.findLast(refund => refund.order_id === wanted && refund.state < 3)
  return service && { refund_sn: service.refund_sn, state: service.state }
}

/** The latest request for a line of an order that was not taken back. */
export const requestOfLine = (order: number, line: number) =>
  refunds.findLast(
    ({ order_id, state, goods_list }) =>
      order_id === order && state !== CLOSED && goods_list.some(({ rec_id }) => rec_id === line),
  )
