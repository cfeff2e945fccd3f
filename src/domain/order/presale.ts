import { isPresale } from '@/domain/goods/activities'
import type { MallOrder } from './mallOrders'

/* Orders that are paid in two parts: the deposit at once, the rest (the balance) in the days of the sale. */

export type Presale = Pick<MallOrder, 'activity_type' | 'pre_info'>

/** A presale whose deposit is not paid yet: the next payment is the deposit. */
export const isDepositDue = (order: Presale) => isPresale(order) && !order.pre_info?.is_pay_deposit

/** A presale whose deposit is paid: the next payment, or the last one, is the rest. */
export const isBalanceStage = (order: Presale) => isPresale(order) && Boolean(order.pre_info?.is_pay_deposit)

/** From when on the rest of a presale can be paid, in ms. */
export const balanceOpensAt = ({ pre_info }: Pick<MallOrder, 'pre_info'>) =>
  (Number(pre_info?.rest_begin_date_int) || 0) * 1000

/** Whether the days have begun in which the rest of a presale can be paid. */
export const isBalanceOpen = (order: Presale) => Date.now() >= balanceOpensAt(order)

/** Whether the next payment is the balance of a presale whose days for paying it have not begun. */
export const isBalanceTooEarly = (order: Presale) => isBalanceStage(order) && !isBalanceOpen(order)

type PresaleOrder = Pick<MallOrder, 'order_state' | 'pre_info'>

/** Whether the deposit of a presale was paid or refunded. */
export const depositState = ({ pre_info }: PresaleOrder) =>
  pre_info?.is_pay_deposit ? pre_info.deposit_refund_status || '已支付' : '未支付'

/** Whether the balance of a presale was paid or refunded. A cancelled order no longer waits for it. */
export function balanceState({ pre_info, order_state }: PresaleOrder) {
  if (pre_info?.is_pay_reset) return pre_info.rest_refund_status || '已支付'
  return order_state === '0' ? '未支付' : '待支付'
}

/** When the balance of a presale can be paid. */
export const balanceDaysText = ({ pre_info }: PresaleOrder) =>
  `请于${pre_info?.rest_begin_date} - ${pre_info?.rest_end_date}付尾款`

/** Whether the page of an order shows both payments of a presale. It does so for orders of other activities too. */
export const hasStages = ({ activity_type }: Pick<MallOrder, 'activity_type'>) => Boolean(Number(activity_type))
