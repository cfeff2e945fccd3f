import { type ActionButton, type Offer, refundText } from '@/components/order/orderActions'
import { kvSub } from '@/utils/money'
import { isBalanceOpen, isBalanceStage, type MallOrder, type OrderRefund } from '@/utils/mallOrders'

/* What the page of an order works out from its record. */

/** One order that stands for all deliveries of a period purchase; each delivery has an order of its own. */
export const isPeriodHead = ({ is_head }: Pick<MallOrder, 'is_head'>) => is_head === '1'

export const isPresale = ({ activity_type }: Pick<MallOrder, 'activity_type'>) => Boolean(Number(activity_type))

/** What the goods of a presale cost beyond the deposit, before voucher and freight. */
export const balanceOfGoods = ({ pre_info, voucher_price, shipping_fee }: MallOrder) =>
  kvSub(kvSub(Number(pre_info?.rest) || 0, -(Number(voucher_price) || 0)), Number(shipping_fee) || 0).toFixed(2)

export type OrderAction =
  'delay' | 'logistics' | 'receive' | 'cancel' | 'pay' | 'refund' | 'refundPeriods' | 'refundState' | 'again'

/** What can be done with an order, in the order of its buttons. */
export function actionsOf(order: MallOrder, refund?: OrderRefund | null): ActionButton<OrderAction>[] {
  const { state_desc, order_father, order_state } = order
  const head = isPeriodHead(order)
  const isSplit = order_father !== '0'
  const canReceive = state_desc === '待收货' && order.if_receive && !head
  const isUnpaid = state_desc === '待付款'
  const isRest = isBalanceStage(order)
  const canRefundAll = head && ['20', '30'].includes(order_state) && !order.if_lock
  const buttons: Offer<OrderAction>[] = [
    { when: canReceive && order.if_delay, action: 'delay', text: '延长收货' },
    { when: order.if_deliver && !head, action: 'logistics', text: '查看物流' },
    { when: isUnpaid && !isRest, action: 'cancel', text: '取消订单' },
    { when: isSplit && order.if_refund_cancel && !head, action: 'refund', text: '申请退款' },
    { when: isSplit && canRefundAll, action: 'refundPeriods', text: '申请退款' },
    { when: refundText(refund), action: 'refundState', text: refundText(refund) },
    { when: ['已取消', '交易完成'].includes(state_desc), action: 'again', text: '再次购买' },
    { when: canReceive, action: 'receive', text: '确认收货', isMain: true },
    {
      when: isUnpaid,
      action: 'pay',
      text: isRest ? '支付尾款' : '付款',
      isMain: true,
      isOff: isRest && !isBalanceOpen(order),
    },
  ]
  return buttons.filter(({ when }) => when)
}
