import { table } from '../core/state'
import { onlineDoctors } from './doctors'
import { LIN } from './users'

/** A consultation online. Ordered, paid and held in its own mini program; the app only asks how far it is. */
export interface Consultation {
  order_sn: string
  userId: string
  /** 1 free, 2 quick, 3 with a chosen doctor, 4 return visit */
  consult_type: number
  doctor_code: string
  /** 1 cancelled, 10 unpaid, 20 paid, 30 finished */
  order_state: number
  /** 2 waits for the doctor, 3 for an answer, 4 under way, 5 ended, 6 cancelled */
  consult_state: number
  /** its chat */
  easemob_group_id: string
}

/** Who takes the free consultations. */
export const doctorOnDuty = onlineDoctors.find(({ level, awake }) => level === 2 && awake)!

/** A free consultation with the doctor on duty. */
export const consultation = (userId: string, order_sn: string, fields: Partial<Consultation> = {}): Consultation => ({
  order_sn,
  userId,
  consult_type: 1,
  doctor_code: doctorOnDuty.online,
  order_state: 20,
  consult_state: 4,
  easemob_group_id: `g${order_sn}`,
  ...fields,
})

export const consultations = table<Consultation>('consultations', () => [
  consultation(LIN, '300000000101', { order_state: 30, consult_state: 5 }),
])
