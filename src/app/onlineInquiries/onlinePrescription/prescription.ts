import type { PrescribedMedicine, PrescriptionRecord } from '@/utils/services/consultations'
import { prescriptionStatusMap as states, prescriptionTypeMap } from '@/domain/consultation/prescription'
import type { RouteOptions } from '@/utils/router'
import { timeLeft } from '@/utils/timer'

/** "02天02时00分00秒"; days and hours stand only when there are any. */
export function payTimeText(seconds: number) {
  const { day, hour, min, sec } = timeLeft(seconds)
  return `${Number(day) ? `${day}天` : ''}${Number(hour) ? `${hour}时` : ''}${min}分${sec}秒`
}

/** What the user can do with a prescription. Medicines handed out at the hospital are neither delivered nor renewed. */
export function actionsOf(prescription?: PrescriptionRecord, readOnly = false) {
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
export const medicinesOrder = ({ order_url_to, tavro_order_sn }: PrescriptionRecord): RouteOptions =>
  order_url_to === LOCAL_DELIVERY
    ? { path: '/app/local/order/orderDetail', query: { order_sn: tavro_order_sn, orderNum: tavro_order_sn } }
    : { path: '/app/mall/page/orderDetail', query: { order_id: tavro_order_sn } }

/** "**满" for "林小满": at most two stars, then the last character. */
export function maskedName(name: string) {
  const characters = Array.from(name)
  return '*'.repeat(Math.min(characters.length - 1, 2)) + characters.at(-1)
}

export const dosageText = ({ dosing_mode, dosing_freq, dosage, dosing_unit, dosing_days }: PrescribedMedicine) =>
  [dosing_mode, dosing_freq, dosage && `每次${dosage}${dosing_unit ?? ''}`, dosing_days && `共${dosing_days}天`]
    .filter(Boolean)
    .join('，')
