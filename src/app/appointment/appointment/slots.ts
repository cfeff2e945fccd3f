import { getWeekCN } from '@/utils/dates'
import type { HosInfo } from '@/utils/hospital'

/* A doctor's day in steps as long as the service takes, and which of them can be booked. */

type Span = [start: string, end: string]

/** Times of day, with or without seconds. */
export interface DoctorDuty {
  workTime?: Span[] | null
  /** the breaks between them */
  halfTime?: Span[] | null
  alreadyReg?: { start_time: string; end_time: string }[] | null
  /** how many bookings the doctor still takes that day */
  generalRegResidueTotal?: number
}

export interface BookingSlot {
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
const EXOTIC = 1002
/** An exotic pet is examined for an hour, whatever for. */
export const unitsOf = (project: number, kind: number, petKind?: string | number) =>
  kind === 1 && Number(petKind) === EXOTIC ? 2 : (lengths[project] ?? 1)

const DAY = 24 * 60
const minutesOf = (clock: string) => {
  const [hours = 0, minutes = 0] = clock.split(':').map(Number)
  return hours * 60 + minutes
}
const two = (count: number) => String(count).padStart(2, '0')

interface Day {
  date: string
  duty: DoctorDuty
  hours: Pick<HosInfo, 'hospitalOpeningHours' | 'hospitalCloseingHours'>
  units: number
  now: number
}

export function freeSlots({ date, duty, hours, units, now }: Day): BookingSlot[] {
  const spans = duty.workTime ?? []
  const [first, last] = [spans[0]?.[0], spans.at(-1)?.[1]]
  if (!first || !last || !(Number(duty.generalRegResidueTotal) > 0)) return []
  const [start, end] = [minutesOf(first), minutesOf(last)]
  const opens = minutesOf(hours.hospitalOpeningHours || '00:00')
  // open until midnight, or all day
  const closes = minutesOf(hours.hospitalCloseingHours || '24:00') || DAY
  const length = 30 * units

  const breaks = spans.length > 1 ? (duty.halfTime ?? []) : []
  const booked = [
    ...breaks,
    ...(duty.alreadyReg ?? []).map(({ start_time, end_time }): Span => [start_time, end_time]),
  ].map(span => span.map(minutesOf) as [number, number])

  const midnight = new Date(`${date.replaceAll('/', '-')}T00:00:00`)
  const isFree = (time: number) =>
    booked.every(([from, until]) =>
      // a booking without a length still takes the moment at which it stands
      from < until ? until <= time || from >= time + length : from < time || from > time + length,
    ) &&
    time < closes &&
    time + length <= end &&
    midnight.getTime() + time * 60_000 > now

  const steps = (from: number, until: number) => {
    const [begin, stop] = [Math.max(from, opens), Math.min(until, closes)]
    return Array.from({ length: Math.max(0, Math.ceil((stop - begin) / length)) }, (_, index) => begin + index * length)
  }
  // work past midnight: its end comes first on this date
  const times = end > start ? steps(start, end) : [...steps(0, end), ...steps(start, DAY)]

  return times.filter(isFree).map(time => ({
    date,
    weekCN: getWeekCN(midnight.getDay()),
    time: `${Math.floor(time / 60)}:${two(time % 60)}`,
    end_time: `${two(Math.floor((time + length) / 60))}:${two((time + length) % 60)}`,
  }))
}
