import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { countJoin } from './joins'

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ now: new Date(2026, 2, 30, 12) })
})
afterEach(() => void vi.useRealTimers())

const join = (times: number) => Array.from({ length: times }, () => Boolean(countJoin()))

it('lets users join five groups a day and ten a month', () => {
  expect(join(6)).toEqual([false, false, false, false, false, true])
  vi.setSystemTime(new Date(2026, 2, 31, 12))
  expect(join(5)).not.toContain(true)
  expect(countJoin()).toMatch('今天')
  vi.setSystemTime(new Date(2026, 2, 29, 12))
  expect(countJoin()).toMatch('本月')
  vi.setSystemTime(new Date(2026, 3, 1, 12))
  expect(countJoin()).toBeUndefined()
})
