import { visitTimes, type Workday } from '@/domain/hospital/visitTimes'
import { EXOTIC } from '@/domain/pet/kinds'
import { getWeekCN } from '@/utils/dates'
import type { BookingKind } from '@/domain/hospital/hospital'
import type { HosInfo } from '@/utils/services/hospitals'

/* The times at which a project can be booked with a vet or groomer. */

export interface DoctorDuty extends Workday {
  /** how many bookings the doctor still takes that day */
  generalRegResidueTotal?: number
}

interface BookingSlot {
  /** "2026/03/08" */
  date: string
  weekCN: string
  /** "9:00" */
  time: string
  /** "09:30" */
  end_time: string
}

/** Half hours that a project takes, where it is more than one. */
const lengths: Record<number, number | undefined> = { 15: 2, 17: 2, 31: 2, 21: 4 }
/** An exotic pet is examined for an hour, whatever for. */
export const unitsOf = (project: number, kind: BookingKind, petKind?: string | number) =>
  kind === 1 && Number(petKind) === EXOTIC ? 2 : (lengths[project] ?? 1)

interface Day {
  date: string
  duty: DoctorDuty
  hours: Pick<HosInfo, 'hospitalOpeningHours' | 'hospitalCloseingHours'>
  /** half hours that the project takes */
  units: number
  now: number
}

export function freeSlots({ date, duty, hours, units, now }: Day): BookingSlot[] {
  if (!(Number(duty.generalRegResidueTotal) > 0)) return []
  const weekCN = getWeekCN(date)
  return visitTimes({ date, workday: duty, hours, length: 30 * units, now })
    .filter(({ isFree }) => isFree)
    .map(({ start, end }) => ({ date, weekCN, time: start, end_time: end }))
}
