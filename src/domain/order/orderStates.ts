import { isPresale } from '@/domain/goods/activities'
import type { Id } from '@/utils/wire'
import type { MallOrder, MallVrOrder } from './mallOrders'
import { isBalanceStage, type Presale } from './presale'

/* The states of mall orders, in words and as labels. */

/** Whether an after-sale request holds the order; this is possible only after payment. */
export const isHeld = ({ if_lock, order_state }: Partial<Pick<MallOrder, 'if_lock' | 'order_state'>>) =>
  Boolean(if_lock) && Number(order_state) > 10

/** The state in words. The page of an order also says when an after-sale request holds it. */
export function orderStateText(
  order: Presale & Pick<MallOrder, 'state_desc'> & Partial<Pick<MallOrder, 'if_lock' | 'order_state'>>,
  { withRefund = false } = {},
) {
  if (withRefund && isHeld(order)) return '(退款/退货)'
  if (order.state_desc === '待付款' && isBalanceStage(order)) return '待付尾款'
  if (order.state_desc === '已完成' && isPresale(order)) return '未付尾款，交易结束'
  return order.state_desc
}

/** How the label of a state looks: the user has to pay, something is under way, or nothing is left to do. */
export function orderTone({ order_state }: { order_state: Id }) {
  const state = Number(order_state)
  if (state === 10) return 'due'
  return state === 20 || state === 30 ? 'going' : undefined
}

/** Whether the order is closed, so that its goods can be bought again. */
export const isOver = ({ state_desc }: Pick<MallOrder | MallVrOrder, 'state_desc'>) =>
  ['已完成', '已取消', '交易完成'].includes(state_desc)

const serviceStateTexts: Record<string, string | undefined> = {
  待付款: '买家未付款',
  已支付: '买家已付款',
  已完成: '交易成功',
  已取消: '交易关闭',
}

/** Whether a paid order is being refunded: one of its codes is, or none is left, and no further refund is possible. */
function isRefunding({ state_desc, code_list, if_refund }: MallVrOrder) {
  const codes = code_list ?? []
  const hasRefund = codes.some(({ vr_code_desc }) => ['退款审核中', '退款已完成'].includes(vr_code_desc))
  const hasUnused = codes.some(({ vr_state }) => String(vr_state) === '0')
  return state_desc === '已支付' && (hasRefund || !hasUnused) && !if_refund
}

export const serviceStateText = (order: MallVrOrder) =>
  `${serviceStateTexts[order.state_desc] ?? order.state_desc}${isRefunding(order) ? ' (退款中)' : ''}`
