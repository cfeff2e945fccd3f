import type { IconName } from '@/components/control/AppIcon.vue'
import type { MallOrder } from '@/domain/order/mallOrders'
import { isHeld } from '@/domain/order/orderStates'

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

export const stateIcon = (
  order: Pick<MallOrder, 'state_desc'> & Partial<Pick<MallOrder, 'if_lock' | 'order_state'>>,
): IconName => (isHeld(order) ? 'refund' : (icons[order.state_desc] ?? 'package'))
