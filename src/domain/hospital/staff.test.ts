/*
 * Checks how years of practice are counted and how doctors are sorted by their online codes, with
 * faked service answers.
 */
import { expect, it } from 'vitest'
import { fakeServices, offline } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { onlineFirst, practiceText } from './staff'

// On 2026-05-08 the first anniversary is still a month away: 2026 - 2021 - 1 = 4. The second falls
// on that very day and counts.
it.each([
  ['2021-06-08', '从业4年'],
  ['2021-05-08 00:00:00', '从业5年'],
  ['1900-01-01', ''],
  [undefined, ''],
])('who began on %s: "%s"', (startTime, text) => {
  expect(practiceText({ startTime }, new Date('2026-05-08T09:00:00+08:00'))).toBe(text)
})

it('puts those first who answer online, and keeps the order where that is not known', async () => {
  const doctors = ['A', 'B', 'C'].map(doctorCode => ({ doctorCode }))
  const services = fakeServices({
    [$api.getListByMobile]: { code: 200, data: [{ zl_doctor_code: 'C', doctor_code: 'V3' }] },
  })
  const codes = async () => (await onlineFirst(doctors)).map(({ doctorCode, onlineCode }) => [doctorCode, onlineCode])
  expect(await codes()).toEqual([
    ['C', 'V3'],
    ['A', undefined],
    ['B', undefined],
  ])
  // A failed request leaves no codes, so nobody is moved forward.
  services.answers[$api.getListByMobile] = offline
  expect((await codes()).map(([code]) => code)).toEqual(['A', 'B', 'C'])
})
