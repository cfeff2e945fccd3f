import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { countJoin } from './groupJoins'

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ now: new Date('2026-03-30T12:00+08:00') })
})
afterEach(() => void vi.useRealTimers())

it('stops after five group chats a day and ten a month', () => {
  const join = (day: string) => countJoin('qwAddHosCountInfo', new Date(`${day}T12:00:00+08:00`))
  const first = Array.from({ length: 6 }, () => join('2026-05-07'))
  expect(first).toEqual([...Array<undefined>(5).fill(undefined), '今天加群太多了 , 请明天再来尝试'])
  for (let count = 0; count < 5; count++) expect(join('2026-05-08')).toBeUndefined()
  expect(join('2026-05-09')).toBe('本月加群太多了 , 请下月再来尝试')
  expect(join('2026-06-01')).toBeUndefined()
})

it('counts by the phone’s clock, and the groups nearby apart from those of hospitals', () => {
  const joinNearby = () => countJoin('qwAddCountInfo')
  const join = (times: number) => Array.from({ length: times }, () => Boolean(joinNearby()))
  expect(join(6)).toEqual([false, false, false, false, false, true])
  expect(countJoin('qwAddHosCountInfo')).toBeUndefined()
  vi.setSystemTime('2026-03-31T12:00+08:00')
  expect(join(5)).not.toContain(true)
  expect(joinNearby()).toMatch('今天')
  vi.setSystemTime('2026-03-29T12:00+08:00')
  expect(joinNearby()).toMatch('本月')
  vi.setSystemTime('2026-04-01T12:00+08:00')
  expect(joinNearby()).toBeUndefined()
})
