import { kvAdd, kvSub } from '@/utils/money'
import type { Id } from '@/utils/wire'
import type { MallOrder } from './mallOrders'
import { isBalanceStage, isDepositDue, type Presale } from './presale'

/* What is to pay for an order, under which number and until when. Amounts are yuan. */

/** The number by which payment knows an order. */
export const payNumber = ({ datacenter_order_sn, order_sn }: Pick<MallOrder, 'datacenter_order_sn' | 'order_sn'>) =>
  Number(datacenter_order_sn) > 0 ? String(datacenter_order_sn) : order_sn

/** Yuan that the next payment takes: all, or one of the two parts of a presale. */
export function dueNow(order: Presale & Pick<MallOrder, 'order_amount'>) {
  if (isDepositDue(order)) return order.pre_info?.deposit ?? '0.00'
  return isBalanceStage(order) ? (order.pre_info?.rest ?? '0.00') : order.order_amount
}

export const unpaidOf = <Order extends Pick<MallOrder, 'order_state'>>(orders: Order[]) =>
  orders.filter(({ order_state }) => order_state === '10')

/** Yuan that one payment takes for orders of the same payment number: what is due for those still unpaid. */
export const dueTogether = (orders: (Parameters<typeof dueNow>[0] & Pick<MallOrder, 'order_state'>)[]) =>
  unpaidOf(orders).reduce((sum, order) => kvAdd(sum, dueNow(order)), 0)

/** Until when an order can be paid, in ms. The mall sends the seconds that are left. */
export const payableUntil = (seconds?: number) =>
  Number(seconds) > 0 ? Date.now() + Number(seconds) * 1000 : undefined

/** What the goods cost without voucher and freight, computed from an amount that includes both. */
export const goodsAmount = (
  amount: Id | undefined,
  { voucher_price, shipping_fee }: { voucher_price?: Id; shipping_fee?: Id },
) => kvSub(kvAdd(amount, voucher_price), shipping_fee).toFixed(2)

/** The balance of a presale without voucher and freight. */
export const balanceOfGoods = (order: MallOrder) => goodsAmount(order.pre_info?.rest, order)
