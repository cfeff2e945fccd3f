import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, shallowRef } from 'vue'
import { PAGE } from '@/platform/pageEvents'
import { firstToShow, type SaleSession, whenSessionBegins } from './saleSessions'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2024-05-01T18:59:30+08:00') }))
afterEach(() => void vi.useRealTimers())

const session = (status: number, begin_date = '') => ({ status, begin_date }) as SaleSession

it.each([
  [[3, 1, 2], 1],
  [[3, 2, 1], 1],
  [[3, 3, 3], 2],
  [[], 0],
])('of sessions in the states %j number %i comes first', (states, index) => {
  expect(firstToShow(states.map(status => session(status)))).toBe(index)
})

it('asks again when the next session begins, until the service says that it has', async () => {
  const later = session(1, '2024-05-01 21:00:00')
  const sessions = shallowRef([session(2, '2024-05-01 17:00:00'), session(1, '2024-05-01 19:00:00'), later])
  // the service's clock is slower than the phone's by more than a minute
  const load = vi.fn(() => {
    sessions.value = load.mock.calls.length < 3 ? [...sessions.value] : [session(3), session(2), later]
  })
  const view = mount(defineComponent({ setup: () => (whenSessionBegins(() => sessions.value, load), () => null) }), {
    global: { provide: { [PAGE as symbol]: { phase: 'shown' } } },
  })
  const loadsAfter = async (seconds: number) => {
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    return load.mock.calls.length
  }
  expect([await loadsAfter(29), await loadsAfter(5), await loadsAfter(62), await loadsAfter(62)]).toEqual([0, 1, 2, 3])
  expect(await loadsAfter(3600)).toBe(3)
  view.unmount()
})
