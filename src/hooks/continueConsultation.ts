import { goChatPage, goSubmitPage } from '@/domain/consultation/miniProgram'
import { makePhoneCall } from '@/platform/otherApps'
import { showModal, showToast } from '@/platform/feedback'
import { replyMessage } from '@/utils/accepted'
import { codeOf, field } from '@/utils/appRequest/outcomes'
import { push, type RouteOptions } from '@/utils/router'
import type { LatestOrder } from '@/utils/services/onlineDoctors'

/** Goes to the consultation that the user has with a doctor already, else to a new one. */
export async function continueConsultation(
  { state, order_sn, easemob_group_id }: LatestOrder,
  submission: RouteOptions['query'],
) {
  if (Number(state) === 1 || !order_sn) return goSubmitPage(submission)
  if (Number(state) === 2) push(`/app/onlineInquiries/inquiriesOrderDetail?order_sn=${order_sn}`)
  else if (Number(state) === 3) await openChat(easemob_group_id)
}

/** As `goChatPage`, for a consultation that should have a chat. */
export async function openChat(groupId?: string) {
  if (groupId) await goChatPage(groupId)
  else showToast('会话Id为空，创建会话失败，请稍后再试~')
}

const ALL_OFFLINE = 4012

/** Tells the user why the service did not do what they wanted. With no doctor on duty it offers a phone call. */
export async function handleError(failure: unknown) {
  // the sign-in page has opened
  if (field(failure, 'statusCode') === 401) return
  const message = replyMessage(failure)
  const body = field(field(failure, 'response'), 'data') ?? failure
  if (codeOf(body) !== ALL_OFFLINE) return showToast(message, { duration: 1500, mask: true })
  const [content, phone] = message.split('_')
  const answer = await showModal({ content, cancelText: '不用了', confirmText: '打电话' })
  if (answer !== 'confirm') return
  if (phone) void makePhoneCall(phone)
  else showToast('暂无电话', { mask: true })
}
