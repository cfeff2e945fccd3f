import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { dateText, nextDays } from './dates'
import { localTime } from './localTime'

beforeEach(() => vi.useFakeTimers({ now: new Date(2024, 1, 28, 23, 59) }))
afterEach(() => vi.useRealTimers())

test.each<[Parameters<typeof dateText>[0], string | undefined, string]>([
  ['2024-03-08 09:05:03', 'YYYY-MM-DD HH:mm', '2024-03-08 09:05'],
  ['2024/3/8', undefined, '2024-03-08'],
  [new Date(2024, 2, 8, 21, 5).getTime() / 1000, 'M月D日 HH:mm', '3月8日 21:05'],
  [String(new Date(2024, 2, 8).getTime()), undefined, '2024-03-08'],
  ['0001-01-01 00:00:00', undefined, ''],
  ['1900-01-01', undefined, ''],
  ['0', undefined, ''],
  ['', undefined, ''],
  [undefined, undefined, ''],
  ['soon', undefined, ''],
])('%j as %s reads "%s"', (time, pattern, text) => expect(dateText(time, pattern)).toBe(text))

test("the next days follow the phone's calendar", () => {
  expect(nextDays(3)).toEqual([
    { date: '2024/02/28', day: '02-28', weekCN: '周三' },
    { date: '2024/02/29', day: '02-29', weekCN: '周四' },
    { date: '2024/03/01', day: '03-01', weekCN: '周五' },
  ])
  expect(nextDays(4, 1).map(({ weekCN }) => weekCN)).toEqual(['周四', '周五', '周六', '周日'])
  expect(localTime()).toBe('2024-02-28 23:59:00')
})
