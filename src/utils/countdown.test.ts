/*
 * Checks the texts and parts made from a remaining time, including zero and a negative one.
 */
import { expect, it } from 'vitest'
import { cutDownDate, timeLeftClock, timeLeftText } from './countdown'

it('writes the time left in the wordings of the app', () => {
  const long = 86400 + 2 * 3600 + 3 * 60 + 4
  expect([long, 309, 0, -5].map(seconds => timeLeftText(seconds))).toEqual([
    '01天02小时03分04秒',
    '05分09秒',
    '00分00秒',
    '00分00秒',
  ])
  expect(timeLeftText(309, { hours: true })).toBe('00小时05分09秒')
  expect([long, 3600, 59].map(timeLeftClock)).toEqual(['1天02:03:04', '01:00:00', '00:00:59'])
})

it('counts all hours until a moment', () => {
  const now = 1_000_000
  // 49 hours are split into 2 days and 1 hour, then joined again as 2 * 24 + 1; 307 seconds are 5
  // minutes 7.
  expect(cutDownDate(now + 49 * 3600_000 + 307_000, now)).toEqual({ allhou: '49', min: '05', sec: '07', clear: false })
  expect(cutDownDate(now, now)).toEqual({ allhou: '00', min: '00', sec: '00', clear: true })
})
