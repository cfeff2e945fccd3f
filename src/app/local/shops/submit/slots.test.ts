/*
 * Checks the delivery and pickup times of a shop against a fixed Wednesday. Every call gets its
 * own `now`, so the real clock plays no part. The tables compare the first and last slots as clock
 * texts, which covers the step, the opening hours and the packing time together.
 */
import { describe, expect, it } from 'vitest'
import { dateText, readTime } from '@/utils/dates'
import { canBeKept, deliveryDays, deliveryText, firstDelivery, pickupDays } from './slots'

const DAY = 24 * 3600_000
/** a Wednesday */
const at = (clock: string, days = 0) => readTime(`2026-05-06 ${clock}`) + days * DAY
/**
 * The shop states its hours in seconds while slots are ms, hence the division.
 */
const shop = (opens: string, closes: string, more = {}) => ({
  service_open_time: at(opens) / 1000,
  service_close_time: at(closes) / 1000,
  service_date: [1, 2, 3, 4, 5, 6, 7],
  advance_date: [0, 1],
  ...more,
})
const clocks = (slots: number[] = []) => slots.map(slot => dateText(slot, 'HH:mm'))

describe('deliveries', () => {
  it.each([
    ['14:05', shop('09:00', '21:00'), '大约15:05送达', '15:20', '22:00'],
    ['08:10', shop('09:00', '21:00'), '大约10:00送达', '10:00', '22:00'],
    ['20:45', shop('09:00', '21:00'), '大约21:45送达', '22:00', '22:00'],
    ['21:05', shop('09:00', '21:00'), '明天10:00送达', '10:00', '22:00'],
    ['21:30', shop('20:00', '02:00'), '大约22:30送达', '22:40', '03:00'],
    ['10:00', shop('09:00', '21:00', { service_date: [5], advance_date: [0, 2] }), '5月8日10:00送达', '10:00', '22:00'],
  ])('at %s begin with the next one', (clock, facts, text, first, last) => {
    const now = at(clock)
    // Days without slots are already dropped, so at 21:05 the first entry is tomorrow.
    const slots = clocks(deliveryDays(facts, now)[0]?.slots)
    // The text and the first slot may differ: at 14:05 the open shop sends at once for 15:05, but
    // slots run from 10:00 in steps of 20 minutes, so the next is 15:20.
    expect([deliveryText(firstDelivery(facts, now)!, now), slots[0], slots.at(-1)]).toEqual([text, first, last])
  })

  it('are not kept once their time has passed or the shop has closed', () => {
    const facts = shop('09:00', '21:00')
    const chosen = { at: at('15:20') }
    // A slot needs an hour less 20 minutes of grace. At 14:30 the limit is 15:10, which 15:20
    // meets; at 15:10 it is 15:50.
    expect([at('14:30'), at('15:10')].map(now => canBeKept(facts, chosen, now))).toEqual([true, false])
    // For an order sent at once the stored time is ignored and the opening hours decide.
    const atOnce = { at: at('21:50'), now: true }
    expect([at('20:59'), at('21:01')].map(now => canBeKept(facts, atOnce, now))).toEqual([true, false])
  })
})

it('takes a shop that has not said its hours as open all day', () => {
  const facts = { service_date: [1, 2, 3, 4, 5, 6, 7], advance_date: [0, 1] }
  const days = pickupDays(facts, at('10:10'))
  // Packing takes 15 minutes by default, so slots start at 00:15 and end that long before
  // midnight.
  expect(days.map(({ slots }) => clocks([slots[0]!, slots.at(-1)!]))).toEqual([
    ['10:30', '23:45'],
    ['00:15', '23:45'],
  ])
  expect(deliveryText(firstDelivery(facts, at('10:10'))!, at('10:10'))).toBe('大约11:10送达')
})

// In the last row a packing time of 0 falls back to 15 minutes. That passes closing time, so today
// uses up one of the two days without giving slots.
it.each([
  ['10:10', '21:00', 30, ['11:00', '21:00', '09:30', '21:00']],
  ['10:10', '20:50', 30, ['11:00', '20:50', '09:30', '20:50']],
  ['10:07', '21:50', 20, ['10:40', '21:50', '09:20', '21:50']],
  ['20:50', '21:00', 0, ['09:15', '21:00']],
])('lets goods be fetched from %s on, until %s', (clock, closes, stock_up_time, expected) => {
  const days = pickupDays(shop('09:00', closes, { stock_up_time }), at(clock))
  expect(days.flatMap(({ slots }) => clocks([slots[0]!, slots.at(-1)!]))).toEqual(expected)
})
