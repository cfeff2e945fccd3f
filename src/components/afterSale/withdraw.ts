import { showModal, showToast } from '@/platform/feedback'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askFor } from '@/utils/askFor'

/** Withdraws a request after the user confirmed it. The user has been told when the answer is "done" or "refused". */
export async function withdraw(refund_order_sn: string) {
  const question = { title: '提示', content: '确定要撤销吗？', confirmColor: '#ECA624' }
  if ((await showModal(question)) !== 'confirm') return undefined
  const wish = { operation_user: useRootStore().userinfo.wechatMobile, refund_order_sn }
  const reply = await askFor($http.local.post<Reply>($api.aftersaleRefundCancel, wish, { hideError: true }))
  if (!reply) return 'refused'
  showToast('已撤销')
  return 'done'
}
