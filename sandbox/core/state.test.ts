// @vitest-environment node
import { beforeEach, expect, it, vi } from 'vitest'

const load = async () => {
  vi.resetModules()
  return import('./state')
}
beforeEach(async () => (await load()).reset())

it('keeps rows over a reload of the code as long as their seed is the same', async () => {
  const first = await load()
  const seed =
    ({ timeText }: typeof first, name: string) =>
    () => [{ name, due: timeText() }]
  first.table('kept', seed(first, 'a')).push({ name: 'b', due: '' })
  first.table('changed', seed(first, 'a')).push({ name: 'b', due: '' })

  await new Promise(resolve => setTimeout(resolve, 1100))
  const second = await load()
  expect(second.table('kept', seed(second, 'a')).map(({ name }) => name)).toEqual(['a', 'b'])
  expect(second.table('changed', seed(second, 'new')).map(({ name }) => name)).toEqual(['new'])
  expect(() => second.table('kept')).toThrow('two tables')
})

it('moves its clock until a reset', async () => {
  const { moveClock, now, reset } = await load()
  moveClock({ days: 1, minutes: 30 })
  expect(Math.round((now() - Date.now()) / 60000)).toBe(24 * 60 + 30)
  reset()
  expect(now() - Date.now()).toBeLessThan(1000)
})
