/*
 * Checks how the member code is shown and renewed, with fake services and a fake clock. The first
 * test drives `renew` by hand through different answers; the second moves the clock to count the
 * requests.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { useRootStore } from '@/store/root'
import MemberCode from './MemberCode.vue'

vi.mock('@/platform/codes', () => ({ drawBarcode: async () => true }))

const BAR = '/scrm-mini-api/qrcode/getUserBRCode'
const QR = '/scrm-mini-api/qrcode/getUserQRCode'

beforeEach(() => {
  localStorage.clear()
  // Must come before the mount, or the component's timer would run on the real clock.
  vi.useFakeTimers()
  restart()
  useRootStore().USER_LOGIN({ userId: 'A', token: 'a', wechatMobile: '13800000001' })
})
afterEach(() => void vi.useRealTimers())

const picture = (code: ReturnType<typeof mount>, label: string) =>
  code.findAllComponents({ name: 'KvImage' }).find(image => image.props('label') === label)

it('shows number and pictures, whichever the service sends', async () => {
  // The line breaks inside the picture's text must be gone from the data URL.
  const services = fakeServices({ [BAR]: { statusCode: 200, result: '880012345' }, [QR]: () => 'iVBO\r\nRw0K\n' })
  const code = mount(MemberCode)
  await flushPromises()
  expect(code.text()).toContain('8800 1234 5')
  expect(picture(code, '会员二维码')?.props('src')).toBe('data:image/png;base64,iVBORw0K')

  services.answers[BAR] = () => 'QUJD'
  // The same service may send a plain string, which is then the picture itself and not a number to
  // draw.
  await code.vm.renew()
  await flushPromises()
  expect(picture(code, '会员条形码')?.props('src')).toBe('data:image/png;base64,QUJD')

  // the old code may have run out by now
  services.answers[BAR] = offline
  await code.vm.renew()
  await flushPromises()
  expect(picture(code, '会员条形码')).toBeUndefined()
  expect(code.text()).toContain('重试')
  code.unmount()
})

// The requests come at the mount, at 200 s by hand, and between 290 s and 310 s by the timer: a
// manual renewal does not put off the next automatic one. By 610 s there is one more.
it('renews the code in its own time, however often the user does so, and not after it has left', async () => {
  const services = fakeServices({ [BAR]: { statusCode: 200, result: '88' } })
  const code = mount(MemberCode, { props: { kind: 'bar' } })
  await vi.advanceTimersByTimeAsync(200_000)
  await code.vm.renew()
  await vi.advanceTimersByTimeAsync(90_000)
  expect(services.asked(BAR)).toHaveLength(2)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(services.asked(BAR)).toHaveLength(3)
  await vi.advanceTimersByTimeAsync(300_000)
  // With kind 'bar' the QR service is never asked.
  expect([services.asked(BAR).length, services.asked(QR).length]).toEqual([4, 0])
  code.unmount()
  await vi.advanceTimersByTimeAsync(700_000)
  expect(services.asked(BAR)).toHaveLength(4)
})
