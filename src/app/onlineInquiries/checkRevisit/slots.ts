import { visitTimes, type Workday } from '@/domain/hospital/visitTimes'
import type { HosInfo } from '@/utils/services/hospitals'

/* The half hours of a doctor's day, and which of them can still be booked. */

export interface DoctorDuty extends Workday {
  /** how many more bookings the doctor takes: of return visits online, and of examinations */
  repeatDiagnosis?: number
  checkInspection?: number
}

export type Period = 'am' | 'pm' | 'night'

export interface Slot {
  /** "2026/03/08" */
  date: string
  /** "8:30" */
  time: string
  /** "09:00" */
  endTime: string
  type: Period
  isFree: boolean
  /** taken, perhaps by the user's own booking, whose answer was lost */
  mayBeOwn?: boolean
}

export const periods = [
  { text: '上午', value: 'am' },
  { text: '下午', value: 'pm' },
  { text: '晚上', value: 'night' },
] as const

/** 11:30 still belongs to the morning, 17:30 to the afternoon. */
function periodOf(minutes: number): Period {
  if (minutes <= 11.5 * 60) return 'am'
  return minutes <= 17.5 * 60 ? 'pm' : 'night'
}

interface Day {
  date: string
  duty: DoctorDuty
  hours: Pick<HosInfo, 'hospitalOpeningHours' | 'hospitalCloseingHours'>
  /** how many more bookings the doctor takes; a missing count does not matter */
  left?: number
  now: number
}

export function slotsOf({ date, duty, hours, left = Infinity, now }: Day): Slot[] {
  const times = visitTimes({ date, workday: duty, hours, length: 30, now })
  return times.map(({ minutes, start, end, isFree }) => ({
    date,
    time: start,
    endTime: end,
    type: periodOf(minutes),
    isFree: isFree && left > 0,
  }))
}
