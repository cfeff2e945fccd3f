/*
 * Turns an order and its optional refund into the buttons of its page. Each possible button is
 * listed with a condition, and those whose condition is falsy are dropped at the end. Refund and
 * presale rules come from their own modules, while the rest is read from the order's flags and its
 * Chinese state text.
 */
import { canRefundOrder, canRefundPeriods } from '@/domain/afterSale/refundable'
import { type ActionButton, type Offer, refundText } from './actionButtons'
import type { MallOrder, OrderRefund } from './mallOrders'
import { isPeriodHead } from './orderTypes'
import { isBalanceStage, isBalanceTooEarly } from './presale'

/* When an order for goods may be cancelled, paid, received, refunded and bought again. */

export type OrderAction =
  'delay' | 'logistics' | 'receive' | 'cancel' | 'pay' | 'refund' | 'refundPeriods' | 'refundState' | 'again'

/** The actions that the order allows, as its buttons show them. */
export function goodsOrderActions(order: MallOrder, refund?: OrderRefund | null): ActionButton<OrderAction>[] {
  const { state_desc } = order
  const isHead = isPeriodHead(order)
  // The head of a period purchase is never received itself, which also rules out delaying it.
  const canReceive = state_desc === '待收货' && order.if_receive && !isHead
  const isUnpaid = state_desc === '待付款'
  // Once the deposit is paid, cancelling disappears and the pay button asks for the balance.
  const isBalance = isBalanceStage(order)
  // The sequence here is the sequence on the page. Paying a balance too early leaves the button
  // visible but off, and an empty refund text hides its button.
  const buttons: Offer<OrderAction>[] = [
    { when: canReceive && order.if_delay, action: 'delay', text: '延长收货' },
    { when: order.if_deliver && !isHead, action: 'logistics', text: '查看物流' },
    { when: isUnpaid && !isBalance, action: 'cancel', text: '取消订单' },
    { when: canRefundOrder(order), action: 'refund', text: '申请退款' },
    { when: canRefundPeriods(order), action: 'refundPeriods', text: '申请退款' },
    { when: refundText(refund), action: 'refundState', text: refundText(refund) },
    { when: ['已取消', '交易完成'].includes(state_desc), action: 'again', text: '再次购买' },
    { when: canReceive, action: 'receive', text: '确认收货', isMain: true },
    {
      when: isUnpaid,
      action: 'pay',
      text: isBalance ? '支付尾款' : '付款',
      isMain: true,
      isOff: isBalanceTooEarly(order),
    },
  ]
  // Conditions may be flags or texts, so truthiness decides: 0, undefined and '' all hide a
  // button.
  return buttons.filter(({ when }) => when)
}
