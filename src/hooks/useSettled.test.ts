import { effectScope, shallowRef } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { useSettled } from './useSettled'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const use = (...values: Parameters<typeof useSettled>) => effectScope().run(() => useSettled(...values))!

it('lets the content show with the part above it, or without it after two seconds', async () => {
  const isThere = shallowRef(false)
  const [inTime, late] = [use(() => isThere.value), use()]
  await vi.advanceTimersByTimeAsync(1900)
  expect([inTime.value, late.value]).toEqual([false, false])
  isThere.value = true
  await vi.advanceTimersByTimeAsync(0)
  expect([inTime.value, late.value]).toEqual([true, false])
  await vi.advanceTimersByTimeAsync(100)
  expect(late.value).toBe(true)
})

it('counts the two seconds from when the part is asked for', async () => {
  const isAsked = shallowRef(false)
  const settled = use(undefined, () => isAsked.value)
  await vi.advanceTimersByTimeAsync(5000)
  isAsked.value = true
  await vi.advanceTimersByTimeAsync(1900)
  expect(settled.value).toBe(false)
  await vi.advanceTimersByTimeAsync(100)
  expect(settled.value).toBe(true)
})
