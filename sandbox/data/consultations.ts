import type { DoctorEvaluationRecord } from '@/utils/services/consultations'
import { newId, now, readTime, table, time, timeText } from '../core/state'
import { type Doctor, findDoctor, onlineDoctors, portraitOf, titleOf } from './doctors'
import { KELE, NUOMI, pets } from './pets'
import { LIN, type User } from './users'

/** An online consultation. It is ordered, paid and held in a mini program of its own; the app shows its state. */
export interface Consultation {
  order_sn: string
  userId: string
  /** 1 free, 2 quick, 3 with a chosen doctor, 4 return visit */
  consult_type: number
  /** 1 text and voice, 2 video, 3 telephone */
  consult_model: number
  consult_form_text: string
  /** 2 waits for the doctor, 3 for an answer, 4 under way, 5 ended, 6 cancelled */
  consult_state: number
  /** 1 cancelled, 10 unpaid, 20 paid, 30 finished; refund 4041 reviewed, 4042 refused, 4043 closed, 4044 appealed, 4047 done */
  order_state: number
  /** its chat */
  easemob_group_id: string
  /** fen */
  amount: number
  pet_id: string
  pet_name: string
  pet_avatar: string
  pet_kindof: string
  pet_variety: string
  /** codes separated by commas, and the owner's own words */
  symptom_type: string
  symptom: string
  create_time: string
  /** when the doctor first answered, and when all was said; empty before */
  answered: string
  ended: string
  /** the booked return visit that it is */
  appointment_id?: number
  /** the home-doctor package that pays for it */
  sign_id?: number
  /** 1 can be evaluated, 2 was */
  is_evaluate: number
  is_transfer: number
  doctor_code: string
  doctor_name: string
  doctor_avatar: string
  doctor_title: string
  doctor_skills: string
  check_remark: string
  /** fen */
  refund_amount: number
  refund_time: string
  refund_sn: string
  refund_reason: string
  reason_type: number
  apply_images: string[]
  /** "1" WeChat */
  pay_type: string
}

/** The doctor of the free consultations. */
export const doctorOnDuty = onlineDoctors.find(({ level, awake }) => level === 2 && awake)!

const doctorFields = (doctor: Doctor) => ({
  doctor_code: doctor.online,
  doctor_name: doctor.name,
  doctor_avatar: portraitOf(doctor),
  doctor_title: titleOf(doctor),
  doctor_skills: doctor.skilled.join(),
})

/** A consultation of a user about one of their pets; unless told otherwise a free one, under way with the doctor on duty. */
export function consultation(userId: string, order_sn: string, fields: Partial<Consultation> = {}): Consultation {
  const own = pets.filter(pet => pet.userId === userId)
  const pet = own.find(({ petId }) => petId === fields.pet_id) ?? own[0]
  const { consult_model = 1, consult_state = 4, create_time = timeText() } = fields
  const after = (minutes: number) => timeText(time(Math.min(readTime(create_time) + minutes * 60_000, now())))
  return {
    order_sn,
    userId,
    consult_type: 1,
    consult_model,
    consult_form_text: '宠物问诊单',
    order_state: 20,
    consult_state,
    easemob_group_id: `g${order_sn}`,
    amount: 0,
    pet_name: pet?.petName ?? '',
    pet_avatar: pet?.petAvatar ?? '',
    pet_kindof: pet?.petKindofStr ?? '',
    pet_variety: pet?.petVarietyStr ?? '',
    symptom_type: '1',
    symptom: '从昨天开始不太爱吃东西',
    create_time,
    answered: consult_state > 2 ? after(2) : '',
    ended: consult_state === 5 ? after(38) : '',
    is_evaluate: 1,
    is_transfer: 0,
    ...doctorFields(findDoctor(fields.doctor_code) ?? doctorOnDuty),
    check_remark: '',
    refund_amount: 0,
    refund_time: '',
    refund_sn: '',
    refund_reason: '',
    reason_type: 0,
    apply_images: [],
    pay_type: '1',
    ...fields,
    pet_id: pet?.petId ?? '',
  }
}

export const consultations = table<Consultation>('consultations', () => {
  const [first, second, third] = onlineDoctors
  const seed = (
    number: number,
    daysAgo: number,
    order_state: number,
    consult_state: number,
    more: Partial<Consultation>,
  ) =>
    consultation(LIN, `3000000001${String(number).padStart(2, '0')}`, {
      order_state,
      consult_state,
      create_time: timeText(
        time()
          .subtract(daysAgo, 'day')
          .subtract(12 - number, 'minute'),
      ),
      ...more,
    })
  const chosen = { consult_type: 3, doctor_code: first!.online, amount: first!.prices[0] }
  const refund = (number: number, reason_type = 1) => ({
    ...chosen,
    refund_amount: chosen.amount,
    refund_sn: `31000000010${number}`,
    refund_time: timeText(time().subtract(number, 'day')),
    refund_reason: '医生未回复',
    reason_type,
  })
  return [
    seed(12, 80, 4044, 5, { ...refund(7), pet_id: KELE }),
    seed(11, 71, 4043, 5, { ...refund(6), check_remark: '超过申诉时间，退款已关闭' }),
    seed(10, 64, 4042, 5, { ...refund(5), check_remark: '医生已在规定时间内回复' }),
    seed(9, 58, 4041, 5, refund(4)),
    seed(8, 50, 4047, 6, refund(3, 81)),
    seed(7, 45, 1, 6, { consult_type: 2, amount: 2900, easemob_group_id: '' }),
    seed(6, 30, 30, 5, { ...chosen, pet_id: KELE, is_evaluate: 2 }),
    seed(4, 8, 30, 5, { consult_type: 4, doctor_code: second!.online, amount: second!.prices[0], consult_model: 2 }),
    seed(3, 0, 20, 4, { ...chosen, doctor_code: second!.online, pet_id: KELE }),
    seed(2, 0, 10, 2, { ...chosen, doctor_code: third!.online, pet_id: NUOMI, easemob_group_id: '' }),
    seed(1, 3, 30, 5, {}),
  ]
})

/** How long an order waits for its payment, in ms. */
const PAYMENT_TIME = 900_000
/** All consultations, after cancelling those that were not paid in time. */
export function currentConsultations() {
  for (const order of consultations)
    if (order.order_state === 10 && readTime(order.create_time) + PAYMENT_TIME < now())
      Object.assign(order, { order_state: 1, consult_state: 6 })
  return consultations
}
export const consultationsOf = (user: User) => currentConsultations().filter(({ userId }) => userId === user.userId)

/** Free consultations in a month. */
const FREE = 3
export function freeCountOf(user: User) {
  const month = time().subtract(1, 'month').valueOf()
  const taken = consultationsOf(user).filter(
    ({ consult_type, create_time, order_state, sign_id }) =>
      consult_type === 1 && order_state !== 1 && !sign_id && readTime(create_time) > month,
  )
  return Math.max(0, FREE - taken.length)
}

/** Evaluations by users, in addition to those that each doctor has from the start. */
export const ownEvaluations = table<DoctorEvaluationRecord & { doctor_code: string }>('ownEvaluations')

export const findConsultation = (number: unknown) =>
  currentConsultations().find(
    ({ order_sn, easemob_group_id }) => number && [order_sn, easemob_group_id].includes(String(number)),
  )

/** The steps of a consultation; with `answer` the doctor begins. */
export const steps = {
  pay: { order_state: 20, consult_state: 2 },
  answer: { order_state: 20, consult_state: 4 },
  end: { order_state: 30, consult_state: 5 },
}
export const moveConsultation = (order: Consultation, step: keyof typeof steps) =>
  Object.assign(order, steps[step], {
    easemob_group_id: `g${order.order_sn}`,
    ...(step === 'answer' && { answered: timeText() }),
    ...(step === 'end' && { ended: timeText() }),
  })

/** A new consultation: a free one waits for its doctor, others wait to be paid. */
export function orderConsultation(userId: string, fields: Partial<Consultation>) {
  const isFree = !fields.amount
  const state = isFree ? steps.pay : { order_state: 10, consult_state: 2, easemob_group_id: '' }
  const order = consultation(userId, `3${newId()}`, { ...state, ...fields })
  consultations.push(order)
  return order
}

/** A user's consultations, the newest first; of those made in the same second, the latest. */
export const newestConsultations = (user: User) =>
  consultationsOf(user)
    .toReversed()
    .sort((a, b) => b.create_time.localeCompare(a.create_time))
