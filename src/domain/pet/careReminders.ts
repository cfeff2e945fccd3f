import type { Reply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'
import type { Id } from '@/utils/wire'
import type { ProjectType } from './stages'

/*
 * When vaccination, deworming and the other regular care of a pet is due, and how its owner is reminded. All lists here
 * are in the order of `record_type`.
 */

export const PET_PROJECT_MAP = ['绝育', '免疫', '驱虫', '口腔', '体检', '洗护', '体况评分', '三围', '体重'] as const

export const PET_TIPS_CONTENT = [
  '可以安排绝育了',
  '需要打疫苗了',
  '需要体内外驱虫了',
  '需要做口腔检查',
  '去做个年度体检',
  '需要去洗澡美容了',
  '测一下宠物体况情况',
  '测一下宠物三围',
  '称个体重吧',
] as const

/** Pages of the mall that sell the service; measurements that owners take at home have none. */
export const PET_PROJECT_PATH_MAP = [
  '/app/mall/category/index?index=1&id=5',
  '/app/mall/category/index?index=2&id=5',
  '/app/mall/category/index?index=3&id=5',
  '/app/mall/category/index?index=5&id=6',
  '/app/mall/category/index?index=4&id=5',
  '/app/mall/category/index?index=1&id=6',
  '',
  '',
  '',
] as const

/** The latest record of one kind of care, and when it is due next. */
export interface PetCareReminder {
  /** 0 to 8 */
  record_type: number
  /** nothing of the kind is recorded yet */
  show?: boolean | number
  /** days until it is due */
  day_num?: number
  /** of the latest record; its id, where the owner keeps it in the app */
  id?: Id
  operation_date?: string
  product_name?: string
  record_photo?: Id
}

export const getPetGetNewDateApi = askForPair<Reply<PetCareReminder[] | null>>(
  'local',
  'get',
  '/customer-api/pet/get-new-date',
  { hideError: true },
)

/** How often a pet needs care, as owners are advised; teeth are brushed and checked at different times. */
export const usualIntervals = {
  sterilization: '第一次发情后',
  repellent: '建议3月1次',
  vaccine: '建议1年1次',
  physical: '建议1年1次',
}

/** days before the due date from which on the owner is reminded */
const SOON = 3

export const isDueSoon = ({ day_num = 0 }: PetCareReminder) => day_num > 0 && day_num <= SOON

export type RecordType = ProjectType | 'wash' | 'bcs' | 'measurements' | 'weight'

/** The kinds of care and measurement. */
export const recordTypes: RecordType[] = [
  'sterilization',
  'vaccine',
  'repellent',
  'mouth',
  'physical',
  'wash',
  'bcs',
  'measurements',
  'weight',
]
