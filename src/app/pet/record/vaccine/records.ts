import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { localTime } from '@/utils/localTime'
import { askForPair } from '@/utils/services/endpoint'

export const kinds = {
  vaccine: { title: '免疫', id: '200000084' },
  repellent: { title: '驱虫', id: '200000085' },
} as const
export type RecordKind = keyof typeof kinds

export const categories = [
  { id: '200000088', name: '核心疫苗' },
  { id: '200000089', name: '狂犬疫苗' },
  { id: '200000091', name: '核心疫苗抗体检测' },
  { id: '200000092', name: '狂犬疫苗抗体检测' },
]
/** Core vaccines, which are given in a series. */
export const isCore = ({ category }: VaccineRecord) =>
  // an unknown category counts as the first
  categories.findIndex(({ id }) => id === String(category)) < 1

export const doses = ['首次免疫', '二次免疫', '尾次免疫', '年度免疫'].map((text, index) => ({ text, value: index + 1 }))

/** A vaccination or a deworming. */
export interface VaccineRecord {
  id: number
  pet_id?: string
  /** id of the kind */
  type?: string
  /** YYYY-MM-DD */
  c_date: string
  c_year?: number
  /** who did it */
  struct_name: string
  product_name: string
  /** of a vaccine; empty for deworming */
  category: Id
  category_name?: string
  number: Id
  /** see `doses`; 0 for a category without a series */
  number_of: Id
  register_struct_code: string
  /** 3: kept by the owner */
  source?: Id
  create_user?: string
  create_user_name?: string
}

export const isOwn = ({ source }: VaccineRecord) => Number(source) === 3

export function blankRecord(kind: RecordKind): VaccineRecord {
  const c_date = localTime().slice(0, 10)
  const common = { id: 0, c_date, c_year: yearOf(c_date), struct_name: '', product_name: '' }
  const series =
    kind === 'vaccine'
      ? { category: categories[0]!.id, number: -1, number_of: 1 }
      : { category: '', number: '', number_of: '' }
  return { ...common, ...series, register_struct_code: '99999' }
}

export const yearOf = (date: string) => Number(date.slice(0, 4))

export const factsOf = ({ c_date, product_name, struct_name }: VaccineRecord): [string, string][] => [
  ['记录日期', c_date],
  ['产品名称', product_name],
  ['就诊医院', struct_name],
]

/** A draft as the service takes it. */
export const readyRecord = (
  draft: VaccineRecord,
  kind: RecordKind,
  owner: { pet_id: string; userId?: string; userName?: string },
): VaccineRecord => ({
  ...draft,
  pet_id: owner.pet_id,
  type: kinds[kind].id,
  number_of: kind === 'vaccine' && !isCore(draft) ? 0 : draft.number_of,
  source: 3,
  create_user: owner.userId,
  create_user_name: owner.userName,
})

const quiet = { hideError: true }
export const getHealthRecordList = askForPair<{ data: VaccineRecord[] | null }>(
  'order',
  'post',
  $api.getHealthRecordList,
)
export const addHealthRecord = askForPair('order', 'post', $api.addHealthRecord, quiet)
export const updateHealthRecord = askForPair('order', 'post', $api.updateHealthRecord, quiet)
export const deleteHealthRecord = askForPair('order', 'post', $api.deleteHealthRecord, quiet)
