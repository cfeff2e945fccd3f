/*
 * Checks what a shop says at a given moment. Each row passes its own time, so the results do not
 * depend on the system clock. The three functions are asked in a fixed order: `getClose` first,
 * then `getBook`, and `getTime` only for a shop that takes orders for later.
 */
import { expect, it } from 'vitest'
import type { LocalShopFacts } from '@/store/types'
import { readTime } from '@/utils/dates'
import { getBook, getClose, getTime } from './openingHours'

/** Wednesday, 18 March 2026 */
const at = (hour: number, minute = 0, day = 18) =>
  readTime(`2026-3-${day} ${hour}:${String(minute).padStart(2, '0')}`) / 1000
/**
 * Open from 9:05 to 21:00 except on Sundays, which count as 7 and are missing from `service_date`.
 */
const open = { service_open_time: at(9, 5), service_close_time: at(21), service_date: [1, 2, 3, 4, 5, 6] }
const later = { advance_order: true, advance_date: [0, 2] }
const SUNDAY = 22

// Without opening times every comparison with them is false, so the last shop is never outside its
// hours and counts as open.
it.each<[string, LocalShopFacts, number, string]>([
  ['is open', open, at(12), 'open'],
  ['has stopped taking orders', { ...open, ...later, service_status: 2 }, at(12), 'closed'],
  ['takes no orders for later', open, at(8), 'closed'],
  ['delivers after it opens', { ...open, ...later }, at(8), '9:05起送'],
  ['delivers on its next day', { ...open, ...later }, at(22), '下个营业日送'],
  ['takes orders only for today', { ...open, advance_order: true, advance_date: [0, 0] }, at(22), 'closed'],
  ['takes orders before it opens, for today only', { ...open, advance_order: true }, at(8), 'open'],
  [
    'rests on Sundays',
    { ...open, ...later, service_open_time: at(9, 5, SUNDAY), service_close_time: at(21, 0, SUNDAY) },
    at(8, 0, SUNDAY),
    '下个营业日送',
  ],
  ['has not said when it serves', { advance_date: [0, 2] }, at(3), 'open'],
])('tells that a shop %s', (_, shop, now, state) => {
  expect(getClose(shop, now) ? 'closed' : getBook(shop, now) ? getTime(shop, now) : 'open').toBe(state)
})
