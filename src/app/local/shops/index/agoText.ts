/*
 * Turns a time into a rough age in Chinese words.
 */
import { readTime } from '@/utils/dates'

const MINUTE = 60
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** "2分钟前" */
export function agoText(time: string | undefined, now = Date.now()) {
  const seconds = time ? Math.floor((now - readTime(time)) / 1000) : 0
  // Written as a negation so that NaN from an unreadable time also lands here, together with
  // future times.
  if (!(seconds > 0)) return '刚刚'
  // The limits are exclusive: 60 seconds stay "60秒前", while 90 round up to "2分钟前".
  if (seconds > DAY) return `${Math.round(seconds / DAY)}天前`
  if (seconds > HOUR) return `${Math.round(seconds / HOUR)}小时前`
  return seconds > MINUTE ? `${Math.round(seconds / MINUTE)}分钟前` : `${seconds}秒前`
}
