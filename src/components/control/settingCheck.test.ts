import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { showToast } from '@/platform/feedback'
import { openSetting } from '@/platform/permission'
import { useRootStore } from '@/store/root'
import SettingCheck from './SettingCheck.vue'

vi.mock('@/platform/feedback', () => ({ showToast: vi.fn() }))
vi.mock('@/platform/permission', () => ({ openSetting: vi.fn() }))

const auth = 'scope.userLocation'

test.each([
  { held: undefined, settings: 0, acts: 1 },
  { held: false, then: true, settings: 1, acts: 1 },
  { held: false, then: false, settings: 1, acts: 0 },
])('permission $held, after the settings $then: acts $acts times', async ({ held, then, settings, acts }) => {
  vi.clearAllMocks()
  setActivePinia(createPinia())
  const root = useRootStore()
  root.SAVE_AUTH({ [auth]: held })
  vi.mocked(openSetting).mockResolvedValue({ authSetting: { [auth]: then } })
  const callFun = vi.fn()
  const button = mount(SettingCheck, { props: { auth, text: '重新定位', callFun } })
  await button.trigger('click')
  await flushPromises()
  const raised = button.emitted('getLocation')?.length ?? 0
  expect([vi.mocked(openSetting), callFun].map(({ mock }) => mock.calls.length)).toEqual([settings, acts])
  expect([raised, vi.mocked(showToast).mock.calls.length]).toEqual([acts, 1 - acts])
  expect(root.userAuthSetting[auth]).toBe(then)
})
