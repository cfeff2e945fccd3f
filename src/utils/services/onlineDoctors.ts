import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from './endpoint'

/* Doctors who answer online, and the consultations with them. */

export interface OnlineDoctorRecord {
  doctor_code: string
  doctor_name?: string
  head_portrait?: string
  /** 3 and 4 are experts */
  doctor_level?: number
  doctor_department?: { department_name: string }[] | null
  /** codes of the kinds of pets, such as "1,3" */
  skilled?: string
  skilled_desc?: string
  doctor_desc?: string
  /** separated by commas */
  doctor_honors?: string
  /** in tenths of a point */
  doctor_score?: number
  consult_num?: number
  /** seconds until the first reply, on average */
  lastest_reply_duration?: number
  /** prices in fen */
  find_image_text_price?: number
  find_phone_price?: number
  find_video_price?: number
  custom_tags?: { name: string }[] | null
  auto_tags?: number[] | null
  /** 1 takes questions, 2 takes appointments, 3 takes notes; without any the doctor is off duty */
  button_status?: number[] | null
  visiting_hospital?: string
  visiting_hospital_code?: string
  /** the user has asked this doctor before */
  has_visiting?: boolean | number
}

/** What a list of doctors is sorted and narrowed by. */
export interface DoctorFilter {
  sort: number
  /** kinds of pets */
  skilled: number[]
  doctor_level: number[]
  doctor_tags: number[]
  department_ids: number[]
  /** where the user's own position is not known */
  city?: string
  is_not_home?: boolean
}

export interface Department {
  id: number
  department_name: string
  department_logo?: string
}

export interface DoctorListReply extends Reply<OnlineDoctorRecord[] | null> {
  /** number of all doctors */
  page_count?: number
}
export const getDoctorListApi = askForPair<DoctorListReply>('online', 'post', $api.getDoctorList)
export const getDepartmentList = askForPair<Reply<Department[] | null>>('online', 'get', $api.getDepartmentList)

/** The doctor on duty, who takes the next free consultation. */
export const getDoctorDistribute = askForPair<Reply<{ doctor_code?: string } | null>>(
  'online',
  'get',
  $api.getDoctorDistribute,
)

export interface LatestOrder {
  /** 1 a new one can begin, 2 one waits for its payment, 3 one is under way */
  state?: number
  order_sn?: number | string
  /** its chat */
  easemob_group_id?: string
}
export const getLatestOrder = askForPair<Reply<LatestOrder | null>>('online', 'post', $api.getLatestOrder)
