import { type ActionButton, type Offer, refundText } from './actionButtons'
import { isHomeDoctor } from './orderTypes'
import type { MallVrOrder, OrderRefund } from './mallOrders'

/* What the page of a service order derives from its record. */

const stateTexts: Record<string, string | undefined> = {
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
export const stateText = (order: MallVrOrder) =>
  `${stateTexts[order.state_desc] ?? order.state_desc}${isRefunding(order) ? ' (退款中)' : ''}`

/** Groups the digits, so that the code is easier to read out: "6608 0000 12" */
export const formatCode = (code: string) => code.replace(/\s/g, '').replace(/(.{4})(?=.)/g, '$1 ')

export type ServiceAction = 'insurance' | 'cancel' | 'pay' | 'refund' | 'refundState' | 'again'

/** The actions that the order allows, as its buttons show them. */
export function actionsOf(order: MallVrOrder, refund?: OrderRefund | null): ActionButton<ServiceAction>[] {
  const isUnpaid = order.state_desc === '待付款'
  const canRefund = order.if_resend && order.payment_name !== 'pointpay'
  const isDone = ['已完成', '已取消'].includes(order.state_desc)
  const buttons: Offer<ServiceAction>[] = [
    { when: isUnpaid, action: 'cancel', text: '取消订单' },
    { when: canRefund, action: 'refund', text: '申请退款' },
    { when: refundText(refund), action: 'refundState', text: refundText(refund) },
    { when: isDone && !isHomeDoctor(order), action: 'again', text: '再次购买' },
    { when: order.pet_insurance?.link, action: 'insurance', text: '赠险领取' },
    { when: isUnpaid, action: 'pay', text: '付款', isMain: true },
  ]
  return buttons.filter(({ when }) => when)
}
