import { envConfig } from '@/config/env'
import { parseUrl, type RouteOptions } from '@/utils/router'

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
