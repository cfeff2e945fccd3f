import dayjs from 'dayjs'
import { readTime } from './timer'

/** As services send it: a date and time text, or seconds or milliseconds since the epoch. */
export type Time = string | number | Date

/** "0001-01-01", "1900-01-01" and the like: what services write where no time is recorded. */
const NOTHING_RECORDED = /^(0{4}|0001|1900)-/

/**
 * A time in a pattern of Day.js, such as "YYYY-MM-DD HH:mm" or "M月D日": MM is the month, mm the minute, HH the hour of
 * 24. Where no time is known, there is no text.
 */
export function dateText(time: Time | null | undefined, pattern = 'YYYY-MM-DD') {
  if (!time || NOTHING_RECORDED.test(String(time))) return ''
  const date = dayjs(time instanceof Date ? time : readTime(time))
  return date.isValid() ? date.format(pattern) : ''
}

/** The short name of a weekday, from 0 for Sunday to 6. */
export const getWeekCN = (weekday: number) => `周${'日一二三四五六'.charAt(weekday)}`

export interface DayEntry {
  /** as the booking services read it: "2026/03/08" */
  date: string
  /** as users read it: "03-08" */
  day: string
  weekCN: string
}

/** So many days in a row, from today on or from a later day: `nextDays(14, 1)` begins tomorrow. */
export function nextDays(count: number, first = 0): DayEntry[] {
  const today = dayjs()
  return Array.from({ length: count }, (_, index) => {
    const date = today.add(first + index, 'day')
    return { date: date.format('YYYY/MM/DD'), day: date.format('MM-DD'), weekCN: getWeekCN(date.day()) }
  })
}
