/*
 * Checks the rows of a booking, above all that a fee of 0 shows as a figure and a missing one as a
 * dash.
 */
import { expect, it } from 'vitest'
import type { Booking } from '@/domain/hospital/bookings'
import { bookingFacts } from './bookings'

const booking: Booking = {
  id: 1,
  status: 1,
  status_name: '待确认',
  pay_status: 2,
  r_type: 12,
  r_type_name: '门诊',
  r_date: '2026-05-08 00:00:00',
  start_time: '14:00:00',
  pet_name: '糯米',
  amount: 0,
}

it('tells what is known, a fee of nothing too, and no fee where none arrived', () => {
  // The array of rows must match in full, so an extra row for the absent doctor or expert would
  // fail here.
  expect(bookingFacts(booking)).toMatchObject({
    state: '待确认/已支付',
    rows: [
      ['宠物名称', '糯米'],
      ['预约项目', '门诊'],
      ['预约时间', '2026-05-08 14:00'],
      ['挂号费', '0元'],
    ],
  })
  // Type 36 adds the remote fee, which has no price here.
  const remote = bookingFacts({ ...booking, r_type: 36, expert_name: '沈知远', amount: undefined })
  expect(remote.rows).toContainEqual(['远程费', '–元（到店支付）'])
  expect(remote.rows.at(-1)).toEqual(['挂号费', '–元'])
})
