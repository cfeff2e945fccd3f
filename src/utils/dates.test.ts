/*
 * Checks how service times are read, written and counted on China's calendar, eight hours ahead of
 * UTC, under a frozen clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { dateText, nextDays, readTime } from './dates'
import { localTime } from './localTime'

// 23:59 on 28 February in China, in a leap year, so the days that follow cross 29 February and the
// month's end.
beforeEach(() => vi.useFakeTimers({ now: Date.parse('2024-02-28T15:59:00Z') }))
afterEach(() => vi.useRealTimers())

// Date.UTC counts months from 0, so 2 is March. Ten digits are read as seconds, thirteen as
// milliseconds; 13:05 UTC becomes 21:05.
test.each<[Parameters<typeof dateText>[0], string | undefined, string]>([
  ['2024-03-08 09:05:03', 'YYYY-MM-DD HH:mm', '2024-03-08 09:05'],
  ['2024/3/8', undefined, '2024-03-08'],
  [Date.UTC(2024, 2, 8, 13, 5) / 1000, 'M月D日 HH:mm', '3月8日 21:05'],
  [String(Date.UTC(2024, 2, 7, 16)), undefined, '2024-03-08'],
  ['2024-03-07T16:00:00Z', undefined, '2024-03-08'],
  ['2024-03-08T01:00:00+08:00', 'M月D日 H:mm', '3月8日 1:00'],
  ['0001-01-01 00:00:00', undefined, ''],
  ['1900-01-01', undefined, ''],
  ['0', undefined, ''],
  ['', undefined, ''],
  [undefined, undefined, ''],
  ['soon', undefined, ''],
])('%j as %s reads "%s"', (time, pattern, text) => expect(dateText(time, pattern)).toBe(text))

test('a time without a zone is one in China', () => {
  for (const text of ['2024-03-08 00:30', '2024/3/8 0:30:00', '2024-03-08T00:30:00+08:00', '2024-03-07T16:30:00Z'])
    expect(new Date(readTime(text)).toISOString()).toBe('2024-03-07T16:30:00.000Z')
})

test("the next days follow China's calendar", () => {
  expect(nextDays(3)).toEqual([
    { date: '2024/02/28', day: '02-28', weekCN: '周三' },
    { date: '2024/02/29', day: '02-29', weekCN: '周四' },
    { date: '2024/03/01', day: '03-01', weekCN: '周五' },
  ])
  // Offset 1 starts tomorrow, on Thursday 29 February.
  expect(nextDays(4, 1).map(({ weekCN }) => weekCN)).toEqual(['周四', '周五', '周六', '周日'])
  expect(localTime()).toBe('2024-02-28 23:59:00')
})
