import dayjs from 'dayjs'
import utc from 'dayjs/plugin/utc.js'
import { CHINA_OFFSET } from './localTime'

dayjs.extend(utc)

/** As services send it: a date and time text, or seconds or milliseconds since the epoch. */
export type Time = string | number | Date

const NAMES_ZONE = /(z|[+-]\d\d:?\d\d)$/i

/**
 * A service's time in milliseconds since the epoch; NaN for a text that is no time. `Date.parse` is no substitute: Safari
 * cannot read "2026-03-08 10:00" with it, and every browser takes it as a time where the phone is.
 */
export function readTime(time: Time) {
  if (time instanceof Date) return time.getTime()
  if (/^\d{10}$/.test(String(time))) return Number(time) * 1000
  if (typeof time === 'number' || /^\d+$/.test(time)) return Number(time)
  return NAMES_ZONE.test(time) ? dayjs(time).valueOf() : dayjs.utc(time).valueOf() - CHINA_OFFSET
}

/**
 * A moment, or now, on China's calendar and clock, to compute with days, months and years. It is right in comparison with
 * others of its kind only; `readTime` gives the moment itself.
 */
export const chinaTime = (time: Time = Date.now()) => dayjs.utc(readTime(time) + CHINA_OFFSET)

/** "0", "0001-01-01", "1900-01-01" and the like: what services write where no time is recorded. */
const NOTHING_RECORDED = /^(0$|(0{4}|0001|1900)-)/

/**
 * A time in a pattern of Day.js, such as "YYYY-MM-DD HH:mm" or "M月D日": MM is the month, mm the minute, HH the hour of
 * 24. Where no time is known, there is no text.
 */
export function dateText(time: Time | null | undefined, pattern = 'YYYY-MM-DD') {
  if (!time || NOTHING_RECORDED.test(String(time))) return ''
  const date = chinaTime(time)
  return date.isValid() ? date.format(pattern) : ''
}

const weekdayOf = (date: dayjs.Dayjs) => `周${'日一二三四五六'.charAt(date.day())}`
/** The short name of a day's weekday, such as "周三". */
export const getWeekCN = (date: Time) => weekdayOf(chinaTime(date))

export interface DayEntry {
  /** as the booking services read it: "2026/03/08" */
  date: string
  /** as users read it: "03-08" */
  day: string
  weekCN: string
}

/** So many days in a row, from today on or from a later day: `nextDays(14, 1)` begins tomorrow. */
export function nextDays(count: number, first = 0, today: Time = Date.now()): DayEntry[] {
  return Array.from({ length: count }, (_, index) => {
    const date = chinaTime(today).add(first + index, 'day')
    return { date: date.format('YYYY/MM/DD'), day: date.format('MM-DD'), weekCN: weekdayOf(date) }
  })
}
