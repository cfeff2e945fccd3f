import { getStorageSync, setStorageSync } from '@/platform/storage'
import { dateText } from '@/utils/dates'

/* Counts the group chats that the user joins: WeChat locks an account for a while that joins too many at once. */

const KEY = 'qwAddHosCountInfo'
const A_DAY = 5
const A_MONTH = 10

interface Joins {
  todayDate: string
  todayCount: number
  monthDate: string
  monthCount: number
}

/** Counts one more join; answers with a message for the user where there were too many already. */
export function countJoin(now = new Date()): string | undefined {
  const [monthDate, todayDate] = [dateText(now, 'YYYY-M'), dateText(now, 'YYYY-M-D')]
  const stored = getStorageSync<Partial<Joins> | null>(KEY)
  const todayCount = (stored?.todayDate === todayDate && Number(stored.todayCount)) || 0
  const monthCount = (stored?.monthDate === monthDate && Number(stored.monthCount)) || 0
  if (todayCount >= A_DAY) return '今天加群太多了 , 请明天再来尝试'
  if (monthCount >= A_MONTH) return '本月加群太多了 , 请下月再来尝试'
  setStorageSync(KEY, { todayDate, todayCount: todayCount + 1, monthDate, monthCount: monthCount + 1 } satisfies Joins)
  return undefined
}
