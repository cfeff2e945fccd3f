import { readTime } from '@/utils/dates'
import type { HosInfo } from '@/utils/services/hospitals'

/* When a doctor can be visited on a day. Times of day come with or without seconds; here they are minutes since 0:00. */

type Span = [start: string, end: string]

/** A doctor's day as the booking service describes it. */
export interface Workday {
  workTime?: Span[] | null
  /** the breaks between them */
  halfTime?: Span[] | null
  alreadyReg?: { start_time?: string; end_time?: string }[] | null
}

interface Day {
  /** "2026/03/08" */
  date: string
  workday: Workday
  hours: Pick<HosInfo, 'hospitalOpeningHours' | 'hospitalCloseingHours'>
  /** of a visit, in minutes */
  length: number
  now: number
}

const HOUR = 60
const DAY = 24 * HOUR

const minutesOf = (clock: string) => {
  const [hours = 0, minutes = 0] = clock.split(':').map(Number)
  return hours * HOUR + minutes
}
const twoDigits = (count: number) => String(count).padStart(2, '0')
const hourOf = (time: number) => Math.floor(time / HOUR)

/** The doctor's working time in steps as long as a visit, each with whether it can still be booked. */
export function visitTimes({ date, workday, hours, length, now }: Day) {
  const { workTime, halfTime, alreadyReg } = workday
  const spans = workTime ?? []
  const [first, last] = [spans[0]?.[0], spans.at(-1)?.[1]]
  if (!first || !last) return []
  const [start, end] = [minutesOf(first), minutesOf(last)]
  const opens = minutesOf(hours.hospitalOpeningHours || '00:00')
  const closing = minutesOf(hours.hospitalCloseingHours || '24:00')
  // a hospital that closes after midnight, or at 00:00, is open for the rest of the day
  const closes = closing > opens ? closing : DAY

  const breaks = spans.length > 1 ? (halfTime ?? []) : []
  const bookings = (alreadyReg ?? []).flatMap(({ start_time, end_time = start_time }): Span[] =>
    start_time && end_time ? [[start_time, end_time]] : [],
  )
  const taken = [...breaks, ...bookings].map(([from, until]) => ({ from: minutesOf(from), until: minutesOf(until) }))
  const midnight = readTime(date)

  const isFree = (time: number) =>
    taken.every(({ from, until }) =>
      // a booking without a length still takes the moment at which it stands
      from < until ? until <= time || from >= time + length : from < time || from > time + length,
    ) &&
    time < closes &&
    time + length <= end &&
    midnight + time * 60_000 > now

  function steps(from: number, until: number) {
    const [begin, stop] = [Math.max(from, opens), Math.min(until, closes)]
    // what ends within the first hour of the day is the rest of a late evening, for which nobody is booked
    if (stop < HOUR) return []
    return Array.from({ length: Math.max(0, Math.ceil((stop - begin) / length)) }, (_, index) => begin + index * length)
  }
  // a night shift ends on the next date, so its last hours come first on this one
  const times = end > start ? steps(start, end) : [...steps(0, end), ...steps(start, DAY)]

  return times.map(time => ({
    minutes: time,
    /** "9:00" */
    start: `${hourOf(time)}:${twoDigits(time % HOUR)}`,
    /** "09:30" */
    end: `${twoDigits(hourOf(time + length))}:${twoDigits((time + length) % HOUR)}`,
    isFree: isFree(time),
  }))
}
