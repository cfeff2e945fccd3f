import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { countJoin } from './joins'

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ now: new Date('2026-03-30T12:00+08:00') })
})
afterEach(() => void vi.useRealTimers())

const join = (times: number) => Array.from({ length: times }, () => Boolean(countJoin()))

it('lets users join five groups a day and ten a month', () => {
  expect(join(6)).toEqual([false, false, false, false, false, true])
  vi.setSystemTime('2026-03-31T12:00+08:00')
  expect(join(5)).not.toContain(true)
  expect(countJoin()).toMatch('今天')
  vi.setSystemTime('2026-03-29T12:00+08:00')
  expect(countJoin()).toMatch('本月')
  vi.setSystemTime('2026-04-01T12:00+08:00')
  expect(countJoin()).toBeUndefined()
})
