import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { useRootStore } from '@/store'
import { fakeServices, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { type UserPopup, usePopupChain } from './popups'

let services: ReturnType<typeof fakeServices>
const found = (...result: UserPopup[]) => ({ success: true, code: 0, statusCode: 200, result })
const asked = () => services.asked($api.getUserPopup).length
const seen = () => services.asked($api.setUserPopupLog).map(({ popupCode }) => popupCode)
const open = () => effectScope().run(usePopupChain)!

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  services = fakeServices({ [$api.getUserPopup]: found({ popupCode: 'a', specialType: 1 }) })
  restart()
  useRootStore().userinfo = { userId: 'A' }
})
afterEach(() => void vi.useRealTimers())

/** The user closes the popup on the screen. */
async function close(chain: ReturnType<typeof open>) {
  chain.open.value = false
  chain.closed()
  await vi.advanceTimersByTimeAsync(500)
}

it('shows one popup after another and reports each as seen', async () => {
  const popups = [
    { popupCode: 'a', specialType: 1 },
    { popupCode: 'b', specialType: 4, frequency: 1 },
    { popupCode: 'c' },
  ]
  services.answers[$api.getUserPopup] = found(...popups)
  const chain = open()
  await chain.show('mall')
  const shown: unknown[] = []
  for (let turn = 0; turn < 4; turn++) {
    shown.push(chain.open.value && chain.current.value?.popupCode)
    await close(chain)
  }
  expect(shown).toEqual(['a', 'b', 'c', false])
  expect(seen()).toEqual(['a', 'c'])
  expect(asked()).toBe(1)
})

it('opens a red packet before anything else goes on', async () => {
  services.answers[$api.getUserPopup] = found({ popupCode: 'a', specialType: 3, couponList: [] }, { popupCode: 'b' })
  const chain = open()
  await chain.show('mall')
  expect(chain.isSealed.value).toBe(true)
  chain.openPacket()
  chain.closed()
  expect(chain.open.value).toBe(false)
  await vi.advanceTimersByTimeAsync(300)
  expect([chain.open.value, chain.isSealed.value, chain.current.value?.popupCode]).toEqual([true, false, 'a'])
  expect(seen()).toEqual([])
  await close(chain)
  expect(seen()).toEqual(['a'])
  expect(chain.current.value?.popupCode).toBe('b')
})

it('asks once for each tab while the app stays in front, and never for the home tab after another popup', async () => {
  const root = useRootStore()
  const chain = open()
  await chain.show('mall')
  await chain.show('mall')
  expect(asked()).toBe(1)
  root.SET_TABPOPUPISSHOW({ key: 'mall', flag: true })
  await chain.show('mall')
  await chain.show('home')
  await chain.show('mine')
  expect(asked()).toBe(3)

  root.userinfo = {}
  await chain.show('hospital')
  expect(asked()).toBe(3)
})

it('greets a new user once', async () => {
  const event = $api.UserEventPopup
  services.answers[event] = found({ popupCode: 'new', specialType: 3 })
  const chain = open()
  await chain.show('registEven')
  expect(services.asked(event)).toHaveLength(0)
  useRootStore().userinfo = { userId: 'A', newUser: true }
  await chain.show('registEven')
  await chain.show('registEven')
  expect(services.asked(event)).toEqual([{ eventCode: '1000000000001' }])
  expect(chain.open.value).toBe(true)
})
