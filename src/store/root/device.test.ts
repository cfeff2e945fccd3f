import { expect, it } from 'vitest'
import { fakeServices, restart } from '@/store/fakeServices'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'

it.each([
  ['ios', 0, 0],
  ['ios', '0', 0],
  ['ios', '1', 1],
  ['ios', '', 1],
  ['ios', undefined, 1],
  ['android', 0, 1],
])('on %s an answer of %j sets the switch for paid features to %i', async (system, message, expected) => {
  localStorage.clear()
  fakeServices({ [$api.globalSwitch]: { code: 200, message } })
  restart()
  const root = useRootStore()
  root.SET_SYSTEM_NAME(system)
  await root.setGlobalSwitch()
  expect(root.globalSwitch).toBe(expected)
})
