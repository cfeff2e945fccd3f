import type { LocalShopFacts } from '@/store/types'
import { chinaTime } from '@/utils/dates'

/* Whether a shop nearby is open now, and when it delivers. Times are Unix seconds. */

const seconds = () => Date.now() / 1000

/** On how many further days orders can be booked. */
const bookable = ({ advance_date }: LocalShopFacts) => advance_date?.[1] ?? 0

const isAfter = ({ service_close_time }: LocalShopFacts, now: number) => now > Number(service_close_time)
const isOutside = (shop: LocalShopFacts, now: number) => now < Number(shop.service_open_time) || isAfter(shop, now)

function restsToday({ service_date }: LocalShopFacts, now: number) {
  const weekday = chinaTime(now * 1000).day() || 7
  return service_date ? !service_date.includes(weekday) : false
}

/** Takes no orders now. */
export function getClose(shop: LocalShopFacts, now = seconds()) {
  if (shop.service_status === 2) return true
  return (isOutside(shop, now) && !shop.advance_order) || (isAfter(shop, now) && bookable(shop) === 0)
}

/** Takes orders now that are delivered later. A closed shop may say so too: ask `getClose` first. */
export function getBook(shop: LocalShopFacts, now = seconds()) {
  if (bookable(shop) === 0) return false
  return restsToday(shop, now) || (isOutside(shop, now) && Boolean(shop.advance_order))
}

/** When a shop that takes orders for later delivers them. */
export function getTime(shop: LocalShopFacts, now = seconds()) {
  if ((isAfter(shop, now) || restsToday(shop, now)) && bookable(shop) !== 0) return '下个营业日送'
  return `${chinaTime(Number(shop.service_open_time) * 1000).format('H:mm')}起送`
}
