import type { Diagnosis, PrescribedMedicine, PrescriptionRecord } from '@/utils/services/consultations'
import { readTime } from '@/utils/dates'

export const prescriptionStatusMap = {
  DRAFT: 1,
  PREVIEW: 2,
  EXECUTE: 3,
  INVALID: 4,
  CANCELLATION: 5,
  COMPLETED: 6,
} as const

export const prescriptionStatusText: Record<number, string | undefined> = {
  1: '草稿箱',
  2: '待审核',
  3: '待执行',
  4: '已失效',
  5: '已作废',
  6: '已完成',
}

/** Written in a consultation, to renew an earlier one, or for what was handed out at the hospital. */
export const prescriptionTypeMap = { CONSULT: 1, RENEW: 2, DISPENSE: 3 } as const

const VALIDITY = 72 * 3600_000
/** When the time to buy the medicines is over, in ms. */
export const validUntil = ({ checked_at }: Partial<PrescriptionRecord> = {}) =>
  checked_at ? readTime(checked_at) + VALIDITY : undefined

/** "2盒", or in dosing units where the medicine is not sold by the pack. */
export const medicineAmount = ({ sell_unit, sale_num, drug_total, dosing_unit }: PrescribedMedicine) =>
  sell_unit && sale_num ? `${sale_num}${sell_unit}` : `${drug_total ?? ''}${dosing_unit ?? ''}`

/** The side of the body that a diagnosis is about, by its number. */
export const positionOptions = ['无', '左', '右', '上', '下', '单侧', '双侧'].map((label, value) => ({ value, label }))

function diagnosisText({ diagnose_content, is_sure, position }: Diagnosis) {
  const side = position ? positionOptions[position] : undefined
  return `${is_sure === 1 ? '' : '[拟]'}${diagnose_content}${side ? `（${side.label}）` : ''}`
}

export const getDiagnosesTxt = (list?: Diagnosis[] | null) =>
  (list ?? [])
    .filter(({ diagnose_content }) => diagnose_content)
    .map(diagnosisText)
    .join('；')

export const getMedicineName = (list?: Pick<PrescribedMedicine, 'medicine_name'>[] | null) =>
  (list ?? []).flatMap(({ medicine_name }) => medicine_name || []).join('；')
