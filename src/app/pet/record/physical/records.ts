import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { localTime } from '@/utils/localTime'
import { askForPair } from '@/utils/services/endpoint'

export const kinds = {
  mouth: { title: '口腔', type: 3 },
  physical: { title: '体检', type: 4 },
  wash: { title: '洗护', type: 5 },
  // what the owner measures at home
  bcs: { title: '体况评分', type: 6, value: 'BCS评分' },
  measurements: { title: '三围', type: 7, value: '三围' },
  weight: { title: '体重', type: 8, value: '体重' },
} as const
export type RecordKind = keyof typeof kinds

export const isMeasured = (kind: RecordKind) => 'value' in kinds[kind]
export const pageTitle = (kind: RecordKind) => `${kinds[kind].title}${isMeasured(kind) ? '' : '记录'}`

export interface PhysicalRecord {
  /** 0 for a new one; those of the hospitals have none */
  id: number
  pet_id?: string
  record_type?: number
  /** YYYY-MM-DD */
  operation_date: string
  shop_name?: string | null
  /** the product, or what was measured: a score, three lengths in cm with commas between them, kg */
  product_name?: string | null
  record_photo?: string | null
}

export const isOwn = ({ id }: PhysicalRecord) => Boolean(Number(id))

export const blankRecord = (): PhysicalRecord => ({
  id: 0,
  operation_date: localTime().slice(0, 10),
  shop_name: '',
  product_name: '',
  record_photo: '',
})

export const lengths = ['胸围', '背长', '脖围']

/** The three lengths of a record, those that were not measured empty. */
export function lengthsOf({ product_name }: Pick<PhysicalRecord, 'product_name'>) {
  const values = (product_name ?? '').split(',')
  return lengths.map((_, index) => values[index] ?? '')
}

/** "30cm/40cm/25cm"; a length that was not measured reads "–". */
const lengthsText = (values: string[]) =>
  values.some(Boolean) ? values.map(length => (length ? `${length}cm` : '–')).join('/') : ''

export function factsOf(kind: RecordKind, record: PhysicalRecord): [string, string][] {
  const { operation_date } = record
  const [product_name, shop_name] = [record.product_name ?? '', record.shop_name ?? '']
  const date: [string, string] = ['记录日期', operation_date]
  if (kind === 'measurements') return [date, ['三围', lengthsText(lengthsOf(record))]]
  const own = kinds[kind]
  if ('value' in own) return [date, [own.value, kind === 'weight' && product_name ? `${product_name}kg` : product_name]]
  return [date, ['产品名称', product_name], ['就诊医院', shop_name]]
}

/** What is wrong with a draft: a measurement needs its value. */
export function validateRecord(kind: RecordKind, record: PhysicalRecord) {
  if (!isMeasured(kind)) return undefined
  const values = (kind === 'measurements' ? lengthsOf(record) : [record.product_name]).filter(Boolean)
  if (!values.length) return '请完善信息'
  return values.every(value => Number(value) > 0) ? undefined : '请输入正确的数值'
}

export const getRecordList = askForPair<Reply<PhysicalRecord[] | null>>('local', 'get', $api.getRecordVaccine)
export const saveRecord = askForPair('local', 'post', $api.createRrUpdateRecord, { hideError: true })
export const deleteRecord = askForPair('local', 'post', $api.deleteRecord, { hideError: true })
