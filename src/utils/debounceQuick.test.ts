/*
 * Checks under fake timers which call of a burst gets through.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { debounce, debounceQuick } from './debounceQuick'

afterEach(() => void vi.useRealTimers())

it('runs a burst once: taps with the first, typing with the last', () => {
  vi.useFakeTimers()
  const tapped = vi.fn()
  const typed = vi.fn()
  const tap = debounceQuick(tapped, 300)
  const type = debounce(typed, 300)
  // Calls fall at 0, 200, 400 and 800 ms; tap drops the third, 400 after the first but only 200
  // after the second.
  for (const [value, pause] of [
    [1, 200],
    [2, 200],
    [3, 400],
    [4, 400],
  ] as const) {
    tap(value)
    type(value)
    vi.advanceTimersByTime(pause)
  }
  expect(tapped.mock.calls).toEqual([[1], [4]])
  expect(typed.mock.calls).toEqual([[3], [4]])
})
