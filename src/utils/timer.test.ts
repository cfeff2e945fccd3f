import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { readTime } from './dates'
import { Timer, type TimerOptions } from './timer'

beforeEach(() => void vi.useFakeTimers({ now: readTime('2024-01-01 12:00') }))
afterEach(() => void vi.useRealTimers())

const seconds = (count: number) => vi.advanceTimersByTime(count * 1000)

it('counts down to the end and reports it once', () => {
  const [counting, timeOver] = [vi.fn(), vi.fn()]
  new Timer().start({ countdownTime: 3, counting, timeOver })
  seconds(4)
  expect(counting.mock.calls.map(([{ hour, sec }]) => `${hour}:${sec}`)).toEqual(['00:03', '00:02', '00:01', '00:00'])
  expect(timeOver).not.toHaveBeenCalled()
  seconds(9)
  expect(timeOver).toHaveBeenCalledOnce()
})

it.each<[TimerOptions, object]>([
  [{ endTime: readTime('2024-01-03 12:01') / 1000 }, { day: '02', hour: '00', min: '01', sec: '00' }],
  [{ endTime: String(readTime('2024-01-01 23:00:59')) }, { day: '00', hour: 11, min: '00', sec: 59 }],
  [{ endTime: '2024-01-01 12:00:07' }, { day: '00', hour: '00', min: '00', sec: '07' }],
  [{ endTime: '2024-01-02' }, { day: '00', hour: 12, min: '00', sec: '00' }],
  [{ limitTime: '1:30' }, { day: '00', hour: '00', min: '01', sec: 30 }],
  [{ limitTime: '1:00:00:00' }, { day: '02', hour: 12, min: '00', sec: '00' }],
])('reads %j', (options, left) => {
  const counting = vi.fn()
  new Timer().start({ ...options, counting })
  seconds(1)
  expect(counting).toHaveBeenCalledWith(left)
})

it('is over at once when the end is no time', () => {
  const timeOver = vi.fn()
  vi.spyOn(console, 'error').mockReturnValue()
  new Timer().start({ endTime: 'soon', timeOver })
  seconds(1)
  expect(timeOver).toHaveBeenCalledOnce()
})

it('keeps to the deadline while the phone sleeps, starts anew and stops', () => {
  const [first, counting] = [vi.fn(), vi.fn()]
  const timer = new Timer()
  timer.start({ countdownTime: 60, counting: first })
  timer.start({ countdownTime: 60, counting })
  vi.setSystemTime(Date.now() + 29_000)
  seconds(1)
  expect(counting).toHaveBeenLastCalledWith(expect.objectContaining({ sec: 31 }))
  timer.kill()
  seconds(5)
  expect([first.mock.calls.length, counting.mock.calls.length]).toEqual([0, 1])
})
