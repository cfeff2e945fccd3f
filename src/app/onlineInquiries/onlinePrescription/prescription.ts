import {
  type PrescribedMedicine,
  type PrescriptionRecord,
  prescriptionStatusMap as states,
  prescriptionTypeMap,
} from '@/utils/prescription'
import type { RouteRecord } from '@/utils/router'
import { readTime, timeLeft } from '@/utils/timer'

const VALID = 72 * 3600_000
/** When the time to buy the medicines is over, in ms. */
export const validUntil = (prescription?: PrescriptionRecord) =>
  prescription?.checked_at ? readTime(prescription.checked_at) + VALID : undefined

/** "02天02时00分00秒"; days and hours stand only when there are any. */
export function payTimeText(seconds: number) {
  const { day, hour, min, sec } = timeLeft(seconds)
  return `${Number(day) ? `${day}天` : ''}${Number(hour) ? `${hour}时` : ''}${min}分${sec}秒`
}

/** What can be done with a prescription. What was handed out at the hospital is neither delivered nor renewed. */
export function offers(prescription?: PrescriptionRecord, readOnly = false) {
  const { prescription_status, prescription_type, tavro_order_sn } = prescription ?? {}
  const isHandedOut = prescription_type === prescriptionTypeMap.DISPENSE
  const isOver = prescription_status === states.INVALID || prescription_status === states.COMPLETED
  return {
    delivery: !readOnly && !isHandedOut && prescription_status === states.EXECUTE,
    order: !readOnly && isOver && Boolean(tavro_order_sn),
    renewal: !readOnly && isOver && !isHandedOut,
  }
}

const LOCAL_DELIVERY = 1
/** The order that bought the medicines. */
export const medicinesOrder = ({ order_url_to, tavro_order_sn }: PrescriptionRecord): RouteRecord =>
  order_url_to === LOCAL_DELIVERY
    ? { path: '/app/local/order/orderDetail', query: { order_sn: tavro_order_sn, orderNum: tavro_order_sn } }
    : { path: '/app/mall/page/orderDetail', query: { order_id: tavro_order_sn } }

/** The last character of a name, behind a star for each of the others but two at most. */
export function maskedName(name: string) {
  const characters = Array.from(name)
  return '*'.repeat(Math.min(characters.length - 1, 2)) + characters.at(-1)
}

export const medicineAmount = ({ sell_unit, sale_num, drug_total, dosing_unit }: PrescribedMedicine) =>
  sell_unit ? `${sale_num}${sell_unit}` : `${drug_total ?? ''}${dosing_unit ?? ''}`

export const dosageText = ({ dosing_mode, dosing_freq, dosage, dosing_unit, dosing_days }: PrescribedMedicine) =>
  [dosing_mode, dosing_freq, dosage && `每次${dosage}${dosing_unit ?? ''}`, dosing_days && `共${dosing_days}天`]
    .filter(Boolean)
    .join('，')
