/* The half hours of a doctor's day, and which of them can still be booked. */

type Span = [start: string, end: string]

/** A doctor's day as the booking service tells it; times of day, with or without seconds. */
export interface DoctorDuty {
  workTime?: Span[] | null
  /** the breaks between them */
  halfTime?: Span[] | null
  alreadyReg?: { start_time: string; end_time: string }[] | null
  /** how many more bookings the doctor takes: of return visits online, and of examinations */
  repeatDiagnosis?: number
  checkInspection?: number
}

export interface OpeningHours {
  hospitalOpeningHours?: string
  hospitalCloseingHours?: string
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
}

export const periods = [
  { text: '上午', value: 'am' },
  { text: '下午', value: 'pm' },
  { text: '晚上', value: 'night' },
] as const

const STEP = 30
const DAY = 24 * 60

const minutesOf = (clock: string) => {
  const [hours = 0, minutes = 0] = clock.split(':').map(Number)
  return hours * 60 + minutes
}
const two = (count: number) => String(count).padStart(2, '0')

interface Day {
  date: string
  duty: DoctorDuty
  hours: OpeningHours
  /** how many more bookings the doctor takes; a missing count does not matter */
  left?: number
  now?: Date
}

export function slotsOf({ date, duty, hours, left, now = new Date() }: Day): Slot[] {
  const spans = duty.workTime ?? []
  const [first, last] = [spans[0]?.[0], spans.at(-1)?.[1]]
  if (!first || !last) return []
  const [start, end] = [minutesOf(first), minutesOf(last)]
  const opens = minutesOf(hours.hospitalOpeningHours || '00:00')
  const closes = minutesOf(hours.hospitalCloseingHours || '24:00') || DAY

  const breaks = spans.length > 1 ? (duty.halfTime ?? []) : []
  const booked: [start: number, end: number][] = [
    ...breaks.map(([from, until]): [number, number] => [minutesOf(from), minutesOf(until)]),
    ...(duty.alreadyReg ?? []).map(({ start_time, end_time }): [number, number] => [
      minutesOf(start_time),
      minutesOf(end_time),
    ]),
  ]
  const midnight = new Date(`${date.replaceAll('/', '-')}T00:00:00`).getTime()

  const isFree = (time: number) =>
    !(left !== undefined && left <= 0) &&
    booked.every(([from, until]) => until <= time || from >= time + STEP) &&
    time < closes &&
    time + STEP <= end &&
    midnight + time * 60_000 > now.getTime()

  function range(from: number, until: number) {
    const [begin, stop] = [Math.max(from, opens), Math.min(until, closes)]
    // a range that ends within the first hour of the day holds no visit
    if (stop < 60) return []
    return Array.from({ length: Math.max(0, Math.ceil((stop - begin) / STEP)) }, (_, index) => begin + index * STEP)
  }
  // work past midnight: its end comes first on this date
  const times = end > start ? range(start, end) : [...range(0, end), ...range(start, DAY)]

  return times.map(time => ({
    date,
    time: `${Math.floor(time / 60)}:${two(time % 60)}`,
    endTime: `${two(Math.floor((time + STEP) / 60))}:${two((time + STEP) % 60)}`,
    type: time > 17 * 60 + 30 ? 'night' : time > 11 * 60 + 30 ? 'pm' : 'am',
    isFree: isFree(time),
  }))
}
