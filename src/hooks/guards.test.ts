import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { oneAtATime, oneAtATimeEach, useLatest } from './guards'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('pays once however often the user taps, and again when the user wants to', async () => {
  const answers: (() => void)[] = []
  const pay = vi.fn((order: number) => new Promise<number>(resolve => answers.push(() => resolve(order))))
  const guarded = oneAtATime(pay)

  const first = guarded(1)
  expect(guarded.busy).toBe(true)
  await vi.advanceTimersByTimeAsync(3000)
  expect(await guarded(2)).toBeUndefined()
  answers[0]!()
  expect(await first).toBe(1)
  expect(guarded.busy).toBe(false)

  void guarded(3)
  expect(pay.mock.calls).toEqual([[1], [3]])
})

it('ignores the second tap of a double tap even when the service answers at once', async () => {
  const exchange = vi
    .fn()
    .mockResolvedValueOnce('ok')
    .mockRejectedValueOnce(new Error('refused'))
    .mockResolvedValue('ok')
  const guarded = oneAtATime(exchange)
  await guarded()
  await vi.advanceTimersByTimeAsync(200)
  await guarded()
  expect(exchange).toHaveBeenCalledTimes(1)

  await vi.advanceTimersByTimeAsync(400)
  await expect(guarded()).rejects.toThrow('refused')
  await vi.advanceTimersByTimeAsync(600)
  expect(await guarded()).toBe('ok')
})

it('takes a tap on another row while the first one waits, and each row once', async () => {
  const answers: (() => void)[] = []
  const claim = vi.fn((_: { id: number }) => new Promise<void>(resolve => answers.push(resolve)))
  const guarded = oneAtATimeEach(({ id }) => id, claim)

  for (const id of [1, 2, 1, 2]) void guarded({ id })
  expect(claim.mock.calls).toEqual([[{ id: 1 }], [{ id: 2 }]])
  answers[0]!()
  await vi.advanceTimersByTimeAsync(600)
  expect([guarded.busy, guarded.isBusy({ id: 1 }), guarded.isBusy({ id: 2 })]).toEqual([true, false, true])
  for (const id of [2, 1]) void guarded({ id })
  expect(claim.mock.calls.slice(2)).toEqual([[{ id: 1 }]])
})

it('marks an answer as outdated after a newer request, and when its component is gone', () => {
  const scope = effectScope()
  const latest = scope.run(useLatest)!
  const first = latest()
  const second = latest()
  expect([first(), second()]).toEqual([false, true])
  scope.stop()
  expect(second()).toBe(false)
})
