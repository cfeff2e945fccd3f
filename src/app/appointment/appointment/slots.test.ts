import { expect, it } from 'vitest'
import { type DoctorDuty, freeSlots, unitsOf } from './slots'

const hours = { hospitalOpeningHours: '09:00:00', hospitalCloseingHours: '21:00:00' }
const twoSpans: DoctorDuty = {
  workTime: [
    ['08:00:00', '12:00:00'],
    ['13:00:00', '18:00:00'],
  ],
  halfTime: [['12:00:00', '13:00:00']],
  generalRegResidueTotal: 5,
}
const oneSpan: DoctorDuty = { workTime: [['09:00', '12:00']], generalRegResidueTotal: 5 }
const times = (duty: DoctorDuty, more = {}) =>
  freeSlots({ date: '2026/05/08', duty, hours, units: 1, now: Date.parse('2026-05-07T12:00:00+08:00'), ...more })
    .map(({ time, end_time }) => `${time}-${end_time}`)
    .join(' ')
const starts = (duty: DoctorDuty, more = {}) => times(duty, more).replace(/-\S+/g, '')
const taken = (start_time: string, end_time: string) => ({ ...oneSpan, alreadyReg: [{ start_time, end_time }] })

it('offers what fits between opening hours, breaks and the end of work', () => {
  expect(starts(twoSpans)).toBe(
    '9:00 9:30 10:00 10:30 11:00 11:30 13:00 13:30 14:00 14:30 15:00 15:30 16:00 16:30 17:00 17:30',
  )
  expect(times(twoSpans, { units: 2 })).toBe(
    '9:00-10:00 10:00-11:00 11:00-12:00 13:00-14:00 14:00-15:00 15:00-16:00 16:00-17:00 17:00-18:00',
  )
})

it.each([
  ['a booking across two steps', taken('10:15', '10:45'), 1, '9:00 9:30 11:00 11:30'],
  ['a booking without a length', taken('10:00', '10:00'), 2, '11:00'],
  ['nothing left that day', { ...oneSpan, generalRegResidueTotal: 0 }, 1, ''],
  ['no work', { ...oneSpan, workTime: [] }, 1, ''],
])('%s', (_, duty, units, left) => expect(starts(duty, { units })).toBe(left))

it('offers nothing that has begun, and nothing after midnight', () => {
  expect(starts(twoSpans, { now: Date.parse('2026-05-08T17:00:00+08:00') })).toBe('17:30')
  const night = { ...oneSpan, workTime: [['22:30', '24:00']] as [string, string][] }
  for (const hospitalCloseingHours of ['00:00:00', '02:00:00'])
    expect(starts(night, { hours: { ...hours, hospitalCloseingHours } })).toBe('22:30 23:00 23:30')
})

it('takes an hour for an exotic pet at the vet only', () => {
  expect([unitsOf(12, 1, 1002), unitsOf(25, 2, 1002), unitsOf(21, 2), unitsOf(31, 1, '1000')]).toEqual([2, 1, 4, 2])
})
