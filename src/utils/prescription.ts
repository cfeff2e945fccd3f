import type { Id } from '@/store/types'
import { readTime } from './timer'

/** A prescription of the internet hospital. Only the service changes it. */
export interface PrescriptionRecord {
  prescription_code: string
  /** see `prescriptionStatusMap` */
  prescription_status: number
  /** see `prescriptionTypeMap` */
  prescription_type: number
  /** when it was approved, from where the time to pay runs: "2024-03-08 09:05:03" */
  checked_at?: string
  created_at?: string
  /** the consultation that it was written in */
  order_sn?: string
  finance_code?: string
  pet_id?: string
  pet_name?: string
  pet_avatar?: string
  pet_kindof?: string
  pet_variety?: string
  /** 1 male, 2 female */
  pet_sex?: number
  pet_age?: string
  /** kg */
  pet_weight?: Id
  member_name?: string
  prescription_diagnoses?: Diagnosis[] | null
  prescription_medicines?: PrescribedMedicine[] | null
  doctor_name?: string
  /** picture of the signature */
  doctor_sign?: string
  veterinary_num?: string
  /** the order that bought the medicines */
  tavro_order_sn?: string
  /** 1 for an order of local delivery, others are orders of the mall */
  order_url_to?: number
  tavro_shipping_address?: string
  tavro_shipping_address_id?: Id
  /** "longitude,latitude" */
  tavro_lon_lat?: string
  receiver_name?: string
  phone_number?: string
}

export interface Diagnosis {
  diagnose_content: string
  /** 1 when it is certain */
  is_sure?: number
  /** see `positionOptions` */
  position?: number
}

export interface PrescribedMedicine {
  sku_id: Id
  medicine_name: string
  medicine_spec?: string
  dosing_mode?: string
  dosing_freq?: string
  dosage?: Id
  dosing_unit?: string
  dosing_days?: Id
  remark?: string
  sale_num: number
  sell_unit?: string
  /** in dosing units */
  drug_total?: Id
  /** the set of medicines that this one is sold in */
  parent_sku_id?: Id
  parent_sku_detail?: { sale_num?: number } | null
}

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
