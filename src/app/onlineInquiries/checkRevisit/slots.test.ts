import { expect, it } from 'vitest'
import { type DoctorDuty, slotsOf } from './slots'

const date = '2026/05/08'
const now = Date.parse('2026-05-07T12:00:00+08:00')
const hours = { hospitalOpeningHours: '08:30:00', hospitalCloseingHours: '21:00:00' }
const twoSpans: DoctorDuty = {
  workTime: [
    ['09:00:00', '12:00:00'],
    ['14:00:00', '18:00:00'],
  ],
  halfTime: [['12:00:00', '14:00:00']],
}
const free = (duty: DoctorDuty, more = {}) =>
  slotsOf({ date, duty, hours, now, ...more })
    .filter(({ isFree }) => isFree)
    .map(({ time }) => time)

it('offers the half hours between the breaks, by periods of the day', () => {
  const slots = slotsOf({ date, duty: twoSpans, hours, now })
  expect(slots[0]).toEqual({ date, time: '9:00', endTime: '09:30', type: 'am', isFree: true })
  expect(slots.at(-1)).toMatchObject({ time: '17:30', endTime: '18:00', type: 'pm', isFree: true })
  expect(slots.filter(({ isFree }) => !isFree).map(({ time }) => time)).toEqual(['12:00', '12:30', '13:00', '13:30'])
  expect(slots.find(({ time }) => time === '11:30')).toMatchObject({ type: 'am', isFree: true })
})

it.each([
  ['10:15:00', '10:45:00', ['9:00', '9:30', '11:00', '11:30']],
  ['09:00:00', '09:30:00', ['9:30', '10:00', '10:30', '11:00', '11:30']],
  ['10:00:00', '10:30:00', ['9:00', '9:30', '10:30', '11:00', '11:30']],
])('leaves out what meets a booking from %s to %s', (start_time, end_time, times) => {
  expect(free({ workTime: [['09:00', '12:00']], alreadyReg: [{ start_time, end_time }] })).toEqual(times)
})

it('offers nothing that has begun, and nothing of a doctor who is fully booked', () => {
  expect(free(twoSpans, { now: Date.parse('2026-05-08T16:30:00+08:00') })).toEqual(['17:00', '17:30'])
  expect(free(twoSpans, { left: 0 })).toEqual([])
  expect(free({ workTime: [] })).toEqual([])
})

it('ends with the hospital, and knows work past midnight', () => {
  const allDay = { hospitalOpeningHours: '00:00:00', hospitalCloseingHours: '23:30:00' }
  const night = slotsOf({ date, duty: { workTime: [['20:00:00', '02:00:00']] }, hours: allDay, now })
  expect(night.map(({ time }) => time).join()).toBe('0:00,0:30,1:00,1:30,20:00,20:30,21:00,21:30,22:00,22:30,23:00')
  expect(night.filter(({ isFree }) => isFree)).toHaveLength(4)
  expect(free({ workTime: [['20:00:00', '24:00:00']] })).toEqual(['20:00', '20:30'])
})
