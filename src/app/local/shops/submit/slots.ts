import type { LocalShopFacts } from '@/store/types'
import { chinaTime, dateText, getWeekCN, readTime } from '@/utils/dates'

/* The times at which a shop delivers, and at which goods can be fetched there, in ms. */

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** A delivery takes this long, the first and the last one of a day too. */
const DELIVERY_TIME = HOUR
/** Between two deliveries. */
const INTERVAL = 20 * MINUTE
/** How late an order may still be sent for a chosen slot. */
const GRACE = INTERVAL

export interface SlotDay {
  /** days from today */
  offset: number
  /** some moment of the day */
  date: number
  slots: number[]
}

/** The chosen time of a delivery. With `now` the order is sent at once, and the time moves on with the clock. */
export interface Slot {
  at: number
  now?: boolean
}

type Hours = Pick<
  LocalShopFacts,
  'service_open_time' | 'service_close_time' | 'service_date' | 'advance_date' | 'stock_up_time'
>

/** How long a shop packs an order. */
const packingTime = ({ stock_up_time }: Hours) => (Number(stock_up_time) || 15) * MINUTE

/**
 * When the shop opens and closes on a day. One that has not said so is open all day; the closing time of another may lie
 * after midnight.
 */
function hoursOf(shop: Hours, offset: number, now: number) {
  const { service_open_time: opens, service_close_time: closes } = shop
  const midnight = readTime(dateText(now))
  const open = (opens ? Number(opens) * 1000 : midnight) + offset * DAY
  const close = (closes ? Number(closes) * 1000 : midnight + DAY - packingTime(shop)) + offset * DAY
  return { open, close: close < open ? close + DAY : close }
}
const isServed = ({ service_date }: Hours, date: number) =>
  !service_date || service_date.includes(chinaTime(date).day() || 7)

/** Slots in equal steps, and a last one at the end of the time. */
function slotsBetween(first: number, last: number, step: number, earliest: number) {
  const slots: number[] = []
  for (let at = first; at < last; at += step) slots.push(at)
  return [...slots, last].filter(at => at >= earliest && at >= first)
}

function deliveriesOn(shop: Hours, offset: number, now: number): SlotDay {
  const date = now + offset * DAY
  const { open, close } = hoursOf(shop, offset, now)
  const slots = isServed(shop, date)
    ? slotsBetween(open + DELIVERY_TIME, close + DELIVERY_TIME, INTERVAL, now + DELIVERY_TIME)
    : []
  return { offset, date, slots }
}

/** The days on which the shop brings an order that is made now. */
export function deliveryDays(shop: Hours, now = Date.now()) {
  const [first = 0, more = 0] = shop.advance_date ?? []
  const days = Array.from({ length: Math.max(0, more - first + 1) }, (_, index) => first + index)
  return days.map(offset => deliveriesOn(shop, offset, now)).filter(({ slots }) => slots.length)
}

/** Whether the order can be sent at once. */
export function canSendNow(shop: Hours, now = Date.now()) {
  const { open, close } = hoursOf(shop, 0, now)
  return isServed(shop, now) && !shop.advance_date?.[0] && now >= open && now <= close
}

export const sendNow = (now = Date.now()): Slot => ({ at: now + DELIVERY_TIME, now: true })

/** The earliest delivery: at once, or the next slot within a week. */
export function firstDelivery(shop: Hours, now = Date.now()): Slot | undefined {
  if (canSendNow(shop, now)) return sendNow(now)
  const first = shop.advance_date?.[0] ?? 0
  for (let offset = first; offset <= 7; offset++) {
    const [at] = deliveriesOn(shop, offset, now).slots
    if (at) return { at }
  }
  return undefined
}

/** Whether the chosen delivery can still be kept. */
export const canBeKept = (shop: Hours, { at, now: atOnce }: Slot, now = Date.now()) =>
  atOnce ? canSendNow(shop, now) : at >= now + DELIVERY_TIME - GRACE

/** The day of a text about a time: `today`, "明天" or "12月28日". */
function dayText(at: number, today: string, now = Date.now()) {
  const offset = chinaTime(at).startOf('day').diff(chinaTime(now).startOf('day'), 'day')
  if (offset === 0) return today
  return offset === 1 ? '明天' : dateText(at, 'M月D日')
}

/** "大约15:05送达", "明天10:00送达", "12月28日10:00送达" */
export const deliveryText = ({ at }: Slot, now?: number) => `${dayText(at, '大约', now)}${dateText(at, 'HH:mm')}送达`

/** "今天(周三)", "12月28日(周一)" */
export const dayName = ({ date }: SlotDay) => `${dayText(date, '今天')}(${getWeekCN(date)})`

/** The most days on which an order can be fetched. */
const PICKUP_DAYS = 3

/** The times at which goods can be fetched, after the shop has packed them. */
export function pickupDays(shop: LocalShopFacts, now = Date.now()): SlotDay[] {
  const step = packingTime(shop)
  let left = Math.min((shop.advance_date?.[1] ?? 0) + 1, PICKUP_DAYS)
  const days: SlotDay[] = []
  for (let offset = 0; offset < 15 && left > 0; offset++) {
    const date = now + offset * DAY
    const { open, close } = hoursOf(shop, offset, now)
    const slots = isServed(shop, date) ? slotsBetween(open + step, close, step, now + step) : []
    if (slots.length) days.push({ offset, date, slots })
    // today counts as a day even when it is too late to fetch anything
    if (slots.length || now + step > close) left--
  }
  return days
}

/** "10:20", "明天 10:20", "6月27日 10:20" */
export const pickupText = (at: number, now?: number) => `${dayText(at, '', now)} ${dateText(at, 'HH:mm')}`.trimStart()
