import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, shallowRef } from 'vue'
import { PAGE } from '@/platform/pageEvents'
import { firstToShow, type SaleSession, whenSessionBegins } from './saleSessions'

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2024-05-01T18:59:30+08:00') })
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const session = (status: number, begin_date = '') => ({ status, begin_date }) as SaleSession

it.each([
  [[3, 1, 2], 1],
  [[3, 2, 1], 1],
  [[3, 3, 3], 2],
  [[], 0],
])('of sessions in the states %j number %i comes first', (states, index) => {
  expect(firstToShow(states.map(status => session(status)))).toBe(index)
})

it.each([
  ['until the service says that it has', 3, 3],
  ['ever less often if it never does', Infinity, 10],
])('asks again when the next session begins, %s', async (_, begunAfter, loads) => {
  const later = session(1, '2024-05-01 21:00:00')
  const sessions = shallowRef([session(2, '2024-05-01 17:00:00'), session(1, '2024-05-01 19:00:00'), later])
  const load = vi.fn(() => {
    sessions.value = load.mock.calls.length < begunAfter ? [...sessions.value] : [session(3), session(2), later]
  })
  const view = mount(defineComponent({ setup: () => (whenSessionBegins(() => sessions.value, load), () => null) }), {
    global: { provide: { [PAGE as symbol]: { phase: 'shown' } } },
  })
  const loadsAfter = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    return load.mock.calls.length
  }
  expect([await loadsAfter(29), await loadsAfter(8), await loadsAfter(30)]).toEqual([0, 1, 3])
  expect(await loadsAfter(3600)).toBeLessThanOrEqual(loads)
  view.unmount()
})
