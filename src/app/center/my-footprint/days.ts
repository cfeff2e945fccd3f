import type { Id } from '@/utils/wire'
import { dateText } from '@/utils/dates'

/** Goods that the user has looked at. */
export interface Footprint {
  /** YYYY-MM-DD */
  date: string
  sku_id: Id
  pic?: string
  product_name: string
  /** missing, 0 or 10: no longer on sale */
  up_down?: Id
  price?: Id
  member_price1?: Id
  is_member_price?: Id | boolean
}

export const isOnSale = ({ up_down }: Footprint) => ![0, 10].includes(Number(up_down ?? 0))

const DAY = 24 * 3600 * 1000

/** The footprints grouped by day, in the order of the service. */
export function byDay(footprints: Footprint[], now = Date.now()) {
  const names: Record<string, string | undefined> = {
    [dateText(new Date(now))]: '今天',
    [dateText(new Date(now - DAY))]: '昨天',
  }
  const days = new Map<string, Footprint[]>()
  for (const footprint of footprints) days.set(footprint.date, [...(days.get(footprint.date) ?? []), footprint])
  return [...days].map(([date, list]) => ({ title: names[date] ?? date, list }))
}
