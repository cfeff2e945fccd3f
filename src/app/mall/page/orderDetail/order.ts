import type { IconName } from '@/components/control/AppIcon.vue'
import { kvSub } from '@/utils/money'
import { isBalanceStage, type MallOrder } from '@/utils/mallOrders'

/* What the page of an order works out from its record. */

/** One order that stands for all deliveries of a period purchase; each delivery has an order of its own. */
export const isPeriodHead = ({ is_head }: Pick<MallOrder, 'is_head'>) => is_head === '1'

export const isPresale = ({ activity_type }: Pick<MallOrder, 'activity_type'>) => Number(activity_type) !== 0

/** An after-sale request holds an order that was paid. */
const isHeld = ({ if_lock, order_state }: Pick<MallOrder, 'if_lock' | 'order_state'>) =>
  Boolean(if_lock) && Number(order_state) > 10

const icons: Record<string, IconName | undefined> = {
  待付款: 'clock',
  待发货: 'package',
  待收货: 'truck',
  已发货: 'truck',
  已完成: 'check-circle',
  交易完成: 'check-circle',
  已取消: 'close-circle',
}
/** The picture follows the state of the order, not the stage of its payment. */
export const stateIcon = (order: Pick<MallOrder, 'if_lock' | 'order_state' | 'state_desc'>): IconName =>
  isHeld(order) ? 'refund' : (icons[order.state_desc] ?? 'package')

/** What the goods of a presale cost beyond the deposit, before voucher and freight. */
export const balanceOfGoods = ({ pre_info, voucher_price, shipping_fee }: MallOrder) =>
  kvSub(kvSub(Number(pre_info?.rest) || 0, -(Number(voucher_price) || 0)), Number(shipping_fee) || 0).toFixed(2)

export type OrderAction =
  'delay' | 'logistics' | 'receive' | 'cancel' | 'pay' | 'refund' | 'refundPeriods' | 'refundState' | 'again'

interface Button {
  action: OrderAction
  text: string
  isMain?: boolean
}

const refundTexts: Record<string, string | undefined> = { 1: '退款中', 2: '退款成功' }

/** What can be done with an order, in the order of its buttons. */
export function actionsOf(order: MallOrder, refund?: { state: string | number } | null): Button[] {
  const { state_desc, order_father, order_state } = order
  const head = isPeriodHead(order)
  const isSplit = order_father !== '0'
  const canReceive = state_desc === '待收货' && Boolean(order.if_receive) && !head
  const refundText = refund && refundTexts[refund.state]
  const buttons: (Button | false | '' | null | undefined)[] = [
    canReceive && Boolean(order.if_delay) && { action: 'delay', text: '延长收货' },
    Boolean(order.if_deliver) && !head && { action: 'logistics', text: '查看物流' },
    state_desc === '待付款' && !isBalanceStage(order) && { action: 'cancel', text: '取消订单' },
    isSplit && Boolean(order.if_refund_cancel) && !head && { action: 'refund', text: '申请退款' },
    head &&
      isSplit &&
      ['20', '30'].includes(order_state) &&
      !order.if_lock && { action: 'refundPeriods', text: '申请退款' },
    refundText && { action: 'refundState', text: refundText },
    ['已取消', '交易完成', '已完成'].includes(state_desc) && { action: 'again', text: '再次购买' },
    canReceive && { action: 'receive', text: '确认收货', isMain: true },
    state_desc === '待付款' && { action: 'pay', text: isBalanceStage(order) ? '支付尾款' : '付款', isMain: true },
  ]
  return buttons.filter(button => typeof button === 'object' && button !== null)
}
