import type { MallOrder, MallVrOrder } from '@/utils/mallOrders'

/* The words of an order's card. */

type Presale = Pick<MallOrder, 'order_state' | 'pre_info'>

/** What has become of the first payment of a presale. */
export const depositState = ({ pre_info }: Presale) =>
  pre_info?.is_pay_deposit ? pre_info.deposit_refund_status || '已支付' : '未支付'

/** What has become of the second one: if it was never made, it is lost with the order. */
export function balanceState({ pre_info, order_state }: Presale) {
  if (pre_info?.is_pay_reset) return pre_info.rest_refund_status || '已支付'
  return order_state === '0' ? '未支付' : '待支付'
}

/** What is over can be bought again. */
export const isOver = ({ state_desc }: Pick<MallOrder | MallVrOrder, 'state_desc'>) =>
  ['已完成', '已取消', '交易完成'].includes(state_desc)
