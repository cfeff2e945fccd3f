/*
 * Keeps booked visits in one table and builds every row through `returnVisit`, for the seeds as
 * well as for new bookings. Booking appends a row and cancelling only changes its status, so the
 * row stays in the user's list but no longer counts against the doctor's day. Whether a visit can
 * begin is not stored: it is worked out on reading, from the clock and from the consultation that
 * carries the same `appointment_id`.
 */
import type { ConsultAppointment } from '@/utils/services/consultations'
import { newId, now, readTime, table, time, timeText } from '../core/state'
import { consultations } from './consultations'
import { type Doctor, findDoctor, vets } from './doctors'
import { KELE, NUOMI, type Pet, pets } from './pets'
import { LIN, type User } from './users'

/** A return visit online, or an examination at a hospital, that was booked in the online hospital. */
export interface ReturnVisit extends ConsultAppointment {
  userId: string
  appointment_id: number
  appointment_type: number
  appointment_status: number
  /** in the system of the hospitals */
  doctor: string
  /**
   * Date and time as text. The day and the clock time are cut out by position, so the format must
   * keep the day in front and the time from character 11.
   */
  start_at: string
  end_at: string
}

const [WAITING, CANCELLED, CONFIRMED] = [1, 2, 3]

interface VisitRequest {
  doctor: Doctor
  pet: Pick<Pet, 'petName' | 'petAvatar'>
  /** 1 online, 2 at the hospital */
  type: number
  start: string
  end: string
  items?: string[]
}

/**
 * An online visit is confirmed at once, one at the hospital starts as waiting. A start of
 * `2026-03-01 10:00:00` and an end of `2026-03-01 10:30:00` give `2026-03-01 10:00-10:30`; the day
 * of the end is dropped.
 */
function returnVisit(
  userId: string,
  appointment_id: number,
  { doctor, pet, type, start, end, items }: VisitRequest,
): ReturnVisit {
  return {
    userId,
    appointment_id,
    appointment_type: type,
    appointment_status: type === 1 ? CONFIRMED : WAITING,
    appointment_items: items?.join('、') ?? '',
    appoint_time: `${start.slice(0, 16)}-${end.slice(11, 16)}`,
    start_at: start,
    end_at: end,
    hospital_mobile: doctor.hospital.phones[0],
    doctor: doctor.code,
    doctor_code: doctor.online,
    doctor_name: doctor.name,
    pet_avatar: pet.petAvatar,
    pet_name: pet.petName,
  }
}

export const returnVisits = table<ReturnVisit>('returnVisits', () => {
  // Seeds choose their doctor by position in this list, so reordering the doctors' table gives
  // them other doctors.
  const online = vets.filter(doctor => doctor.online)
  // `minutes` counts from the moment the table is filled, negative for the past. `more` is spread
  // last, so it can replace the status that follows from the type.
  const seed = (
    id: number,
    minutes: number,
    index: number,
    petId: string,
    type: number,
    more?: Partial<ReturnVisit>,
  ) => {
    const start = time().add(minutes, 'minute')
    const request = {
      doctor: online[index]!,
      pet: pets.find(pet => pet.petId === petId)!,
      type,
      start: timeText(start),
      end: timeText(start.add(30, 'minute')),
      items: type === 2 ? ['CT检查'] : undefined,
    }
    return { ...returnVisit(LIN, id, request), ...more }
  }
  // The times cover the different cases: 6205 starts in 122 minutes, too soon to be cancelled, and
  // 6206 in 2 minutes, so it is ready at once.
  return [
    seed(6201, -9 * 1440, 1, NUOMI, 1, { appointment_status: CANCELLED }),
    seed(6202, 4 * 1440, 0, NUOMI, 2, { appointment_status: CONFIRMED }),
    seed(6203, 3 * 1440, 0, KELE, 2),
    seed(6204, 2 * 1440, 4, NUOMI, 1),
    seed(6205, 122, 3, KELE, 1),
    seed(6206, 2, 5, NUOMI, 1),
  ]
})

/** A visit can begin this long before its time. */
const BEFORE = 5 * 60_000
const [NOT_YET, HELD] = [1, 3]
export const READY = 2

/**
 * An ended consultation is looked for first, because the start of a held visit has passed too and
 * would read as ready. A visit at 10:00 is ready from 9:55 on.
 */
function progressOf({ appointment_id, start_at }: ReturnVisit) {
  const isOver = consultations.some(order => order.appointment_id === appointment_id && order.consult_state === 5)
  if (isOver) return HELD
  return readTime(start_at) - BEFORE <= now() ? READY : NOT_YET
}

/** The latest booking first; `is_execute` tells whether a visit can begin. */
export const returnVisitsOf = (user: User) =>
  returnVisits
    .filter(({ userId }) => userId === user.userId)
    .map(visit => ({ ...visit, is_execute: progressOf(visit) }))
    .reverse()

export function bookReturnVisit(user: User, request: VisitRequest) {
  const visit = returnVisit(user.userId, newId(), request)
  // Appending keeps the table in booking order, which `returnVisitsOf` relies on when it reverses
  // it.
  returnVisits.push(visit)
  return visit
}

const THREE_HOURS = 3 * 3600_000
/** Answers why a visit cannot be cancelled, if it cannot. */
export function cancelReturnVisit(user: User, id: number) {
  // Matching the user as well makes another user's visit look like one that does not exist.
  const visit = returnVisits.find(({ userId, appointment_id }) => userId === user.userId && appointment_id === id)
  if (!visit || visit.appointment_status === CANCELLED) return '预约不存在或已取消'
  // Exactly three hours ahead is already too late.
  if (readTime(visit.start_at) - now() <= THREE_HOURS) return '距离就诊不足3小时，不能取消'
  visit.appointment_status = CANCELLED
  return undefined
}

/** What is booked of a doctor's day. */
export const bookedBy = (doctor: Doctor, day: string) =>
  returnVisits
    .filter(
      visit =>
        findDoctor(visit.doctor) === doctor && visit.appointment_status !== CANCELLED && visit.start_at.startsWith(day),
    )
    .map(({ start_at, end_at }) => ({ start_time: start_at.slice(11), end_time: end_at.slice(11) }))
