import type { ConsultOrder } from '@/utils/services/consultations'
import { consultState, isFree, isRefund, orderState } from './consultOrders'

/* When an order of a consultation may be cancelled, paid, refunded and evaluated. */

export type OrderActionName = 'cancel' | 'pay' | 'evaluate' | 'again' | 'refund' | 'appeal' | 'record'
export interface OrderAction {
  name: OrderActionName
  text: string
  /** stands out among the others */
  isMain?: boolean
}

const isEnded = (order: ConsultOrder) =>
  order.order_state === orderState.FINISHED || (order.consult_state === consultState.ENDED && !isRefund(order))

/** Whether the same doctor can be asked once more. */
export const canConsultAgain = (order: ConsultOrder) =>
  !isFree(order) && order.is_transfer === 0 && Boolean(order.doctor_code)
const consultAgain: OrderAction = { name: 'again', text: '再次问诊', isMain: true }

/** The buttons of an order in a list. */
export function cardActions(order: ConsultOrder): OrderAction[] {
  const { order_state, consult_state } = order
  if (order_state === orderState.WAITING_PAY) {
    return [
      { name: 'cancel', text: '取消订单' },
      { name: 'pay', text: '去支付', isMain: true },
    ]
  }
  if (order_state === orderState.PAID && consult_state === consultState.WAITING)
    return [{ name: 'cancel', text: '直接退款', isMain: true }]
  if (isEnded(order)) {
    const actions: OrderAction[] = []
    if (!isFree(order) && Number(order.amount) > 0) actions.push({ name: 'refund', text: '申请退款' })
    if (canConsultAgain(order)) actions.push(consultAgain)
    if (order.is_evaluate === 1) actions.push({ name: 'evaluate', text: '问诊评价', isMain: true })
    return actions
  }
  if (order_state === orderState.REFUNDED || order_state === orderState.CANCELED)
    return canConsultAgain(order) ? [consultAgain] : []
  if (order_state === orderState.REFUND_REJECT) return [{ name: 'appeal', text: '我要申诉', isMain: true }]
  return []
}

/** The buttons on the page of an order. */
export function detailActions(order: ConsultOrder): OrderAction[] {
  const { order_state, consult_state, doctor_code } = order
  if (order_state === orderState.WAITING_PAY && !isFree(order)) {
    return [
      { name: 'cancel', text: '取消咨询' },
      { name: 'pay', text: '去支付', isMain: true },
    ]
  }
  const wasHeld =
    consult_state === consultState.ENDED && (order_state === orderState.PAID || order_state === orderState.FINISHED)
  if (!doctor_code || !(wasHeld || order_state === orderState.REFUNDED)) return []
  const record: OrderAction = { name: 'record', text: '查看聊天记录' }
  return canConsultAgain(order) ? [record, consultAgain] : [record]
}

/** What a tap on an order opens: the waiting room, the chat, the reason of a refused refund, or the order's page. */
export function destinationOf({ order_state, consult_state }: ConsultOrder): 'waiting' | 'chat' | 'remark' | 'detail' {
  if (order_state === orderState.PAID && consult_state === consultState.WAITING) return 'waiting'
  if (consult_state === consultState.WAITING_REPLY || consult_state === consultState.DIAGNOSING) return 'chat'
  return order_state === orderState.REFUND_REJECT || order_state === orderState.REFUND_CLOSE ? 'remark' : 'detail'
}
