import type { IconName } from '@/components/control/AppIcon.vue'
import { dateText } from '@/utils/dates'
import type { DoctorDetail } from '@/utils/services/consultations'

/* The kinds of consultation that a doctor offers. */

const OPEN = 1

export interface ConsultWay {
  name: string
  icon: IconName
  /** fen */
  price?: number
  isOpen: boolean
}

/** A first consultation. */
export const consultWays = (doctor: DoctorDetail): ConsultWay[] => [
  {
    name: '图文语音',
    icon: 'message',
    price: doctor.find_image_text_price,
    isOpen: doctor.find_image_text_available === OPEN,
  },
  { name: '电话问诊', icon: 'phone', price: doctor.find_phone_price, isOpen: doctor.find_phone_available === OPEN },
  { name: '视频问诊', icon: 'video', price: doctor.find_video_price, isOpen: doctor.find_video_available === OPEN },
]

export const isOnline = (doctor: DoctorDetail) => consultWays(doctor).some(({ isOpen }) => isOpen)

/** The online hospital's own team is asked through the free consultations only. */
export const isTeamDoctor = ({ org_code }: DoctorDetail) => org_code === 'REZURUVAR'

const REMOTE_CLINIC = 2
export const hasRemoteClinic = ({ button_status }: DoctorDetail) => Boolean(button_status?.includes(REMOTE_CLINIC))

export interface ReturnVisitWay extends ConsultWay {
  note: string
  /** minutes */
  duration?: number
  /** what the order calls it */
  model: number
}

/** A return visit. By telephone there is none yet. */
export const returnVisitWays = (doctor: DoctorDetail): ReturnVisitWay[] => [
  {
    name: '图文语音',
    icon: 'message',
    model: 1,
    price: doctor.further_image_text_price,
    duration: doctor.further_image_text_duration,
    isOpen: doctor.further_image_text_available === OPEN,
    note: '通过文字、图片向医生提问，医生如未回复退回全款',
  },
  {
    name: '视频问诊',
    icon: 'video',
    model: 2,
    price: doctor.further_video_price,
    duration: doctor.further_video_duration,
    isOpen: doctor.further_video_available === OPEN,
    note: '通过视频通话方式完成医生与宠主间的咨询、问诊',
  },
  {
    name: '电话问诊',
    icon: 'phone',
    model: 3,
    price: doctor.further_phone_price,
    duration: doctor.further_phone_duration,
    isOpen: false,
    note: '通过电话沟通方式完成医生与宠主间的咨询、问诊',
  },
]

/** "3月15日 星期三 14:30" of "2023-03-15 14:30"; what is no date and time stays as it is. */
export function appointedTime(text: string) {
  const [date = '', ...time] = text.split(' ')
  const day = dateText(date, 'M月D日')
  if (!day) return text
  return [day, `星期${'日一二三四五六'.charAt(Number(dateText(date, 'd')))}`, ...time].join(' ')
}
