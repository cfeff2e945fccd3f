import { canRefundService } from '@/domain/afterSale/refundable'
import { type ActionButton, type Offer, refundText } from './actionButtons'
import type { MallVrOrder, OrderRefund } from './mallOrders'
import { isHomeDoctor } from './orderTypes'

/* When an order for a service or a card may be cancelled, paid, refunded and bought again. */

export type ServiceAction = 'insurance' | 'cancel' | 'pay' | 'refund' | 'refundState' | 'again'

/** The actions that the order allows, as its buttons show them. */
export function serviceOrderActions(order: MallVrOrder, refund?: OrderRefund | null): ActionButton<ServiceAction>[] {
  const isUnpaid = order.state_desc === '待付款'
  const isDone = ['已完成', '已取消'].includes(order.state_desc)
  const buttons: Offer<ServiceAction>[] = [
    { when: isUnpaid, action: 'cancel', text: '取消订单' },
    { when: canRefundService(order), action: 'refund', text: '申请退款' },
    { when: refundText(refund), action: 'refundState', text: refundText(refund) },
    { when: isDone && !isHomeDoctor(order), action: 'again', text: '再次购买' },
    { when: order.pet_insurance?.link, action: 'insurance', text: '赠险领取' },
    { when: isUnpaid, action: 'pay', text: '付款', isMain: true },
  ]
  return buttons.filter(({ when }) => when)
}
