import { type ActionButton, type Offer, refundText } from './actionButtons'
import { goodsAmount } from './orderTexts'
import { isBalanceTooEarly, isSplit } from './orderTypes'
import { isBalanceStage, type MallOrder, type OrderRefund } from './mallOrders'

/* What the page of an order for goods derives from its record. */

/** Whether the order stands for all deliveries of a period purchase, each of which has its own order. */
export const isPeriodHead = ({ is_head }: Pick<MallOrder, 'is_head'>) => is_head === '1'

export const isPresale = ({ activity_type }: Pick<MallOrder, 'activity_type'>) => Boolean(Number(activity_type))

/** The balance of a presale without voucher and freight. */
export const balanceOfGoods = (order: MallOrder) => goodsAmount(order.pre_info?.rest, order)

export type OrderAction =
  'delay' | 'logistics' | 'receive' | 'cancel' | 'pay' | 'refund' | 'refundPeriods' | 'refundState' | 'again'

/** The actions that the order allows, as its buttons show them. */
export function actionsOf(order: MallOrder, refund?: OrderRefund | null): ActionButton<OrderAction>[] {
  const { state_desc, order_state } = order
  const isHead = isPeriodHead(order)
  const canReceive = state_desc === '待收货' && order.if_receive && !isHead
  const isUnpaid = state_desc === '待付款'
  const isBalance = isBalanceStage(order)
  const canRefundAll = isHead && ['20', '30'].includes(order_state) && !order.if_lock
  const buttons: Offer<OrderAction>[] = [
    { when: canReceive && order.if_delay, action: 'delay', text: '延长收货' },
    { when: order.if_deliver && !isHead, action: 'logistics', text: '查看物流' },
    { when: isUnpaid && !isBalance, action: 'cancel', text: '取消订单' },
    { when: isSplit(order) && order.if_refund_cancel && !isHead, action: 'refund', text: '申请退款' },
    { when: isSplit(order) && canRefundAll, action: 'refundPeriods', text: '申请退款' },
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
  return buttons.filter(({ when }) => when)
}
