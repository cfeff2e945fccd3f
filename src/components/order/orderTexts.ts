import type { IconName } from '@/components/control/AppIcon.vue'
import type { MallOrder, MallVrOrder } from '@/utils/mallOrders'

/* How an order of the mall shows where it stands, in a list and on its own page. */

const icons: Record<string, IconName | undefined> = {
  待付款: 'clock',
  待发货: 'package',
  待收货: 'truck',
  已发货: 'truck',
  已支付: 'coupon',
  已完成: 'check-circle',
  交易完成: 'check-circle',
  已取消: 'close-circle',
}

/** An after-sale request holds an order that was paid. */
const isHeld = ({ if_lock, order_state }: Partial<Pick<MallOrder, 'if_lock' | 'order_state'>>) =>
  Boolean(if_lock) && Number(order_state) > 10

/** The picture follows the state of the order, not the stage of its payment. */
export const stateIcon = (
  order: Pick<MallOrder, 'state_desc'> & Partial<Pick<MallOrder, 'if_lock' | 'order_state'>>,
): IconName => (isHeld(order) ? 'refund' : (icons[order.state_desc] ?? 'package'))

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

/** Until when an order can be paid, in ms. A service tells the seconds that are left when it answers. */
export const payableUntil = (seconds?: number) =>
  Number(seconds) > 0 ? Date.now() + Number(seconds) * 1000 : undefined
