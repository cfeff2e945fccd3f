import { getStorageSync, setStorageSync } from '@/platform/storage'
import { dateText } from './dates'

/* Counts the group chats that the user joins: WeChat locks an account for a while that joins too many at once. */

/** Where the counts are kept: the groups of hospitals and those nearby are counted apart. */
type JoinsKey = 'qwAddHosCountInfo' | 'qwAddCountInfo'

const A_DAY = 5
const A_MONTH = 10

interface Joins {
  todayDate: string
  todayCount: number
  monthDate: string
  monthCount: number
}

/** Counts one more join; answers with a message for the user where there were too many already. */
export function countJoin(key: JoinsKey, now = new Date()): string | undefined {
  const [monthDate, todayDate] = [dateText(now, 'YYYY-M'), dateText(now, 'YYYY-M-D')]
  const stored = getStorageSync<Partial<Joins> | null>(key)
  const todayCount = (stored?.todayDate === todayDate && Number(stored.todayCount)) || 0
  const monthCount = (stored?.monthDate === monthDate && Number(stored.monthCount)) || 0
  if (todayCount >= A_DAY) return '今天加群太多了 , 请明天再来尝试'
  if (monthCount >= A_MONTH) return '本月加群太多了 , 请下月再来尝试'
  setStorageSync(key, { todayDate, todayCount: todayCount + 1, monthDate, monthCount: monthCount + 1 } satisfies Joins)
  return undefined
}
