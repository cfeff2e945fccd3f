import { envConfig } from '@/config/env'
import { makePhoneCall } from '@/platform/otherApps'
import { showModal, showToast } from '@/platform/feedback'
import { replyMessage } from '@/utils/accepted'
import { codeOf, field } from '@/utils/appRequest/outcomes'
import { parseUrl, push, type RouteOptions } from '@/utils/router'
import type { LatestOrder } from '@/utils/services/onlineDoctors'

/* Consultations are ordered, paid and held in a mini program of their own. The app only opens its pages. */

async function open(path: string, query: RouteOptions['query']) {
  const { wechat } = await import('@/utils/wechat')
  wechat.launchMiniProgram({ id: envConfig.VUE_APP_IHD_APPID, url: parseUrl({ path, query }) })
}

/** Ordering a consultation. The mini program reads the fields in the order given. */
export const goSubmitPage = (query: RouteOptions['query']) => open('/app/inquiriesOrder/submit', query)

/** The chat of a consultation under way. */
export async function goChatPage(groupId?: string) {
  if (groupId) await open('/app/chat/chat', { groupId })
}

/** The chat record of a past consultation. */
export const goChatRecordPage = (order_sn: string | number) => open('/app/chat/chat', { order_sn })

/** Where the user waits until a doctor takes a paid consultation. */
export const goWaitDiagnosePage = (query: RouteOptions['query']) => open('/app/inquiriesOrder/wait', query)

/** Paying for a consultation; without its number the list of all. */
export const goPayPage = (order_sn?: string | number) =>
  order_sn ? open('app/inquiriesOrder/orderDetail', { order_sn }) : open('app/inquiriesOrder/orderList', {})

/** A doctor's own page there, on which the user chooses how to ask. */
export const goAskDoctorPage = (query: RouteOptions['query']) => open('app/hospital/doctorDetail', query)

/** Leaving a note for a doctor who is not on duty. */
export const goDoctorNotePage = (doctorCode: string, currentCity = '') =>
  open('/app/notesLeft/doctorNote', { from: 'tavro', doctorCode, currentCity })

/** The user's consultations under way. */
export const goInquiringPage = () => open('pages/inquiring/index', {})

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

export const enumConsultType = {
  ONLINE_CONSULT: 1,
  QUICK_INQUIRY: 2,
  ONLINE_INQUIRY: 3,
  ONLINE_RETURN_VISIT: 4,
} as const

/** What the page that offers a consultation already knows about it. */
export interface ConsultationFor {
  defaultPetId?: string | number
  /** the pet is not to be changed */
  petPickDisable?: boolean | ''
  /** the home-doctor service that pays for it */
  signId?: string | number
  /** the channel that brought the user to the online hospital, "" for none */
  chan_id?: string
}

/** Orders a consultation with the next free doctor of any speciality. */
export const quickInquiry = ({
  defaultPetId = '',
  petPickDisable = '',
  type = '2',
  signId = '',
}: ConsultationFor & { type?: string } = {}) => goSubmitPage({ defaultPetId, petPickDisable, type, signId })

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
