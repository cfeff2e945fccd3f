import { getStorageSync, setStorageSync } from '@/platform/storage'
import { dateText } from '@/utils/dates'

/* Counts the groups that the user joins, since WeChat blocks users who join too many. */

const KEY = 'qwAddCountInfo'
const EACH_DAY = 5
const EACH_MONTH = 10

interface Joins {
  todayDate?: string
  todayCount?: number
  monthDate?: string
  monthCount?: number
}

/** Counts one more; answers with the reason when that would be too many. */
export function countJoin(): string | undefined {
  const stored = getStorageSync<Joins>(KEY) ?? {}
  const [todayDate, monthDate] = ['YYYY-M-D', 'YYYY-M'].map(pattern => dateText(Date.now(), pattern))
  const todayCount = stored.todayDate === todayDate ? (stored.todayCount ?? 0) : 0
  const monthCount = stored.monthDate === monthDate ? (stored.monthCount ?? 0) : 0
  if (todayCount >= EACH_DAY) return '今天加群太多了，请明天再来尝试'
  if (monthCount >= EACH_MONTH) return '本月加群太多了，请下月再来尝试'
  setStorageSync(KEY, { todayDate, todayCount: todayCount + 1, monthDate, monthCount: monthCount + 1 })
}
