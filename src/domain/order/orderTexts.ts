import type { Id } from '@/utils/wire'
import type { MallOrder, MallVrOrder } from './mallOrders'
import { kvAdd, kvSub } from '@/utils/money'

/* Texts for the state and the amounts of a mall order, in a list and on its own page. */

type Presale = Pick<MallOrder, 'order_state' | 'pre_info'>

/** Whether the deposit of a presale was paid or refunded. */
export const depositState = ({ pre_info }: Presale) =>
  pre_info?.is_pay_deposit ? pre_info.deposit_refund_status || '已支付' : '未支付'

/** Whether the balance of a presale was paid or refunded. A cancelled order no longer waits for it. */
export function balanceState({ pre_info, order_state }: Presale) {
  if (pre_info?.is_pay_reset) return pre_info.rest_refund_status || '已支付'
  return order_state === '0' ? '未支付' : '待支付'
}

/** When the balance of a presale can be paid. */
export const balanceDaysText = ({ pre_info }: Presale) =>
  `请于${pre_info?.rest_begin_date} - ${pre_info?.rest_end_date}付尾款`

/** Whether the order is closed, so that its goods can be bought again. */
export const isOver = ({ state_desc }: Pick<MallOrder | MallVrOrder, 'state_desc'>) =>
  ['已完成', '已取消', '交易完成'].includes(state_desc)

/** What the goods cost without voucher and freight, computed from an amount that includes both. */
export const goodsAmount = (
  amount: Id | undefined,
  { voucher_price, shipping_fee }: { voucher_price?: Id; shipping_fee?: Id },
) => kvSub(kvAdd(amount, voucher_price), shipping_fee).toFixed(2)

/** Until when an order can be paid, in ms. The mall sends the seconds that are left. */
export const payableUntil = (seconds?: number) =>
  Number(seconds) > 0 ? Date.now() + Number(seconds) * 1000 : undefined
