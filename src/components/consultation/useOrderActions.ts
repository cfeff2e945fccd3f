import type { OrderActionName } from '@/domain/consultation/consultOrderActions'
import { orderState } from '@/domain/consultation/consultOrders'
import { goChatRecordPage, goPayPage } from '@/domain/consultation/miniProgram'
import { oneAtATimeEach } from '@/hooks/guards'
import { showModal, showToast, useWaiting } from '@/platform/feedback'
import { askFor } from '@/utils/askFor'
import { push } from '@/utils/router'
import { cancelConsultOrder, type ConsultOrder } from '@/utils/services/consultations'

/** The actions of an order of a consultation, in a list and on its own page. */
export function useOrderActions() {
  const { showLoading, hideLoading } = useWaiting()
  /**
   * Cancels an order after a question; answers whether that was done. The service records where (`from`) it came from.
   * If it was not done or nobody knows, `check` loads what holds now.
   */
  const numberOf = ({ order_sn }: ConsultOrder) => order_sn
  const cancel = oneAtATimeEach(numberOf, async (order, from: string, check: () => unknown) => {
    const { order_sn = '', order_state, amount } = order
    const question = { content: '请问是否确认取消？', cancelText: '否', confirmText: '是' }
    if ((await showModal(question)) !== 'confirm') return false
    // it also blocks taps: nobody pays meanwhile, or reads a list that still has the order
    showLoading('正在取消')
    const cancelling = cancelConsultOrder(order_sn, 'inquiriesOrder', `${from} 订单取消`).finally(hideLoading)
    if (!(await askFor(cancelling, check))) return false
    showToast(order_state === orderState.PAID && Number(amount) > 0 ? '已退款' : '已取消')
    return true
  })

  /** Opens the page on which an action is done. */
  function go({ order_sn = '', doctor_code }: ConsultOrder, action: OrderActionName) {
    const pages: Partial<Record<OrderActionName, () => unknown>> = {
      pay: () => goPayPage(order_sn),
      record: () => goChatRecordPage(order_sn),
      again: () => push(`/app/onlineInquiries/onlineQDoctorDetail?doctor_code=${doctor_code}`),
      refund: () => push(`/app/onlineInquiries/inquiriesOrderRefund?order_sn=${order_sn}`),
      appeal: () => push(`/app/onlineInquiries/inquiriesOrderAppeal?order_sn=${order_sn}`),
    }
    void pages[action]?.()
  }

  return { cancel, go }
}
