import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import CodeButton from './CodeButton.vue'

it('sends the next code after a minute, also when the phone slept meanwhile', async () => {
  vi.useFakeTimers({ now: 1_700_000_000_400 })
  const send = vi.fn(async () => true)
  const button = mount(CodeButton, { props: { phone: '13800000001', send } })
  const after = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    return [button.text(), button.element.disabled]
  }
  await button.trigger('click')
  expect(await after(100)).toEqual(['获取验证码', true])
  expect(await after(1000)).toEqual(['重新获取59s', true])
  vi.setSystemTime(Date.now() + 50_000)
  expect(await after(1000)).toEqual(['重新获取8s', true])
  await button.trigger('click')
  expect(await after(8000)).toEqual(['重新获取0s', true])
  expect(await after(1000)).toEqual(['获取验证码', false])
  expect(send.mock.calls).toEqual([['13800000001']])
  button.unmount()
  vi.useRealTimers()
})

it('starts no wait when no code was sent', async () => {
  const button = mount(CodeButton, { props: { phone: '13800000001', send: async () => false } })
  await button.trigger('click')
  await flushPromises()
  expect([button.element.disabled, button.emitted('sent')]).toEqual([false, undefined])
})
