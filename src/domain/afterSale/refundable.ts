import type { MallOrder, MallVrOrder, OrderGoods } from '@/domain/order/mallOrders'
import { isPeriodHead, isSplit } from '@/domain/order/orderTypes'

/* When a refund can be asked for at the mall. Shops nearby have rules of their own, see `localShop/localOrderActions`. */

/** For the whole order. */
export const canRefundOrder = (order: MallOrder) =>
  isSplit(order) && Boolean(order.if_refund_cancel) && !isPeriodHead(order)

/** For what is left of a purchase in periods. */
export const canRefundPeriods = (order: MallOrder) =>
  isSplit(order) && isPeriodHead(order) && ['20', '30'].includes(order.order_state) && !order.if_lock

/** For one line of an order. */
export const canRefundLine = (order: MallOrder, { refund }: OrderGoods) =>
  Boolean(Number(refund)) && !isPeriodHead(order)

/** For a service or a card, unless it was paid with points. */
export const canRefundService = ({ if_resend, payment_name }: MallVrOrder) =>
  Boolean(if_resend) && payment_name !== 'pointpay'
