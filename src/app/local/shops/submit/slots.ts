import dayjs from 'dayjs'
import type { LocalShopFacts } from '@/store/types'
import { getWeekCN } from '@/utils/dates'

/* When a shop delivers, and when one can fetch goods there. Moments are in ms. */

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** Deliveries come within this time, also the first and the last one of a day. */
export const WAY = HOUR
/** Between two deliveries. */
const INTERVAL = 20 * MINUTE
/** An order may be sent a little later than its slot was chosen. */
const GRACE = INTERVAL

export interface SlotDay {
  /** days from today */
  offset: number
  /** some moment of the day */
  date: number
  slots: number[]
}

/** The chosen time; `now` moves on with the clock. */
export interface Slot {
  at: number
  now?: boolean
}

type Hours = Pick<LocalShopFacts, 'service_open_time' | 'service_close_time' | 'service_date' | 'advance_date'>

/** When the shop opens and closes on a day; one that closes after midnight does so on the next. */
function hoursOf(shop: Hours, offset: number) {
  const open = Number(shop.service_open_time) * 1000 + offset * DAY
  const close = Number(shop.service_close_time) * 1000 + offset * DAY
  return { open, close: close < open ? close + DAY : close }
}
const isServed = ({ service_date }: Hours, date: number) =>
  !service_date || service_date.includes(new Date(date).getDay() || 7)

/** One slot after the other, and a last one with the end of the time. */
function slotsBetween(first: number, last: number, step: number, earliest: number) {
  const slots: number[] = []
  for (let at = first; at < last; at += step) slots.push(at)
  return [...slots, last].filter(at => at >= earliest && at >= first)
}

function deliveriesOn(shop: Hours, offset: number, now: number): SlotDay {
  const date = now + offset * DAY
  const { open, close } = hoursOf(shop, offset)
  const slots = isServed(shop, date) ? slotsBetween(open + WAY, close + WAY, INTERVAL, now + WAY) : []
  return { offset, date, slots }
}

/** The days on which the shop brings an order that is made now. */
export function deliveryDays(shop: Hours, now = Date.now()) {
  const [first = 0, more = 0] = shop.advance_date ?? []
  const days = Array.from({ length: Math.max(0, more - first + 1) }, (_, index) => first + index)
  return days.map(offset => deliveriesOn(shop, offset, now)).filter(({ slots }) => slots.length)
}

/** Whether a rider can set off at once. */
export function canSendNow(shop: Hours, now = Date.now()) {
  const { open, close } = hoursOf(shop, 0)
  return isServed(shop, now) && !shop.advance_date?.[0] && now >= open && now <= close
}

/** The first delivery there is: at once, or with the next slot within a week. */
export function firstDelivery(shop: Hours, now = Date.now()): Slot | undefined {
  if (canSendNow(shop, now)) return { at: now + WAY, now: true }
  const first = shop.advance_date?.[0] ?? 0
  for (let offset = first; offset <= 7; offset++) {
    const [at] = deliveriesOn(shop, offset, now).slots
    if (at) return { at }
  }
  return undefined
}

/** Whether the chosen delivery can still be kept. */
export const canBeKept = (shop: Hours, { at, now: atOnce }: Slot, now = Date.now()) =>
  atOnce ? canSendNow(shop, now) : at >= now + WAY - GRACE

const dayOffset = (at: number, now: number) => dayjs(at).startOf('day').diff(dayjs(now).startOf('day'), 'day')

/** "大约15:05送达", "明天10:00送达", "12月28日10:00送达" */
export function deliveryText({ at }: Slot, now = Date.now()) {
  const offset = dayOffset(at, now)
  const day = offset === 0 ? '大约' : offset === 1 ? '明天' : dayjs(at).format('M月D日')
  return `${day}${dayjs(at).format('HH:mm')}送达`
}

/** "今天(周三)", "12月28日(周一)" */
export function dayName({ offset, date }: SlotDay) {
  const day = offset === 0 ? '今天' : offset === 1 ? '明天' : dayjs(date).format('M月D日')
  return `${day}(${getWeekCN(new Date(date).getDay())})`
}

/** At most so many days are offered to fetch an order. */
const PICKUP_DAYS = 3

/** When goods can be fetched, once the shop has packed them. */
export function pickupDays(shop: LocalShopFacts, now = Date.now()): SlotDay[] {
  const step = (Number(shop.stock_up_time) || 15) * MINUTE
  let left = Math.min((shop.advance_date?.[1] ?? 0) + 1, PICKUP_DAYS)
  const days: SlotDay[] = []
  for (let offset = 0; offset < 15 && left > 0; offset++) {
    const date = now + offset * DAY
    const { open, close } = hoursOf(shop, offset)
    const slots = isServed(shop, date) ? slotsBetween(open + step, close, step, now + step) : []
    if (slots.length) days.push({ offset, date, slots })
    // a day that is over counts as one of them
    if (slots.length || now + step > close) left--
  }
  return days
}

/** "10:20", "明天 10:20", "6月27日 10:20" */
export function pickupText(at: number, now = Date.now()) {
  const offset = dayOffset(at, now)
  const day = offset === 0 ? '' : offset === 1 ? '明天 ' : dayjs(at).format('M月D日 ')
  return day + dayjs(at).format('HH:mm')
}
