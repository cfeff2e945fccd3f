import type { Id } from '@/utils/wire'
import { dateText } from '@/utils/dates'

/** One use of a service of a package. */
export interface ServiceUse {
  log_name: string
  updated_at?: string
  service_id: number
  /** the record that the use made */
  object_id: Id
  sign_id: Id
}

export interface UseDay {
  date: string
  uses: (ServiceUse & { time: string })[]
}

/** Groups neighbouring uses of the same day, without changing their order. */
export function byDays(uses: ServiceUse[]): UseDay[] {
  const days: UseDay[] = []
  for (const use of uses) {
    const date = dateText(use.updated_at)
    const entry = { ...use, time: dateText(use.updated_at, 'HH:mm') }
    const last = days.at(-1)
    if (last && date && last.date === date) last.uses.push(entry)
    else days.push({ date, uses: [entry] })
  }
  return days
}
