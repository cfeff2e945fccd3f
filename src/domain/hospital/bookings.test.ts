/*
 * Pins the cancelling deadline of a 14:00 visit: paid bookings close three hours before, between
 * 10:59 and 11:01, while unpaid ones stay open.
 */
import { expect, it } from 'vitest'
import { canCancel } from './bookings'

const booking = { id: 1, status: 1, r_date: '2026-05-08 00:00:00', start_time: '14:00:00' }

it.each([
  ['10:59', 2, true],
  ['11:01', 2, false],
  ['15:00', 2, false],
  ['13:59', 1, true],
])('at %s with payment state %i it can be cancelled: %s', (time, pay_status, allowed) => {
  expect(canCancel({ ...booking, pay_status }, Date.parse(`2026-05-08T${time}:00+08:00`))).toBe(allowed)
})
