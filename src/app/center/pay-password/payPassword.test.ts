import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, test, vi } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import { type Page, raise } from '@/platform/pages'
import { useCodeLock } from './auth-mobile/codeLock'
import { validatePassword, requestOf, type SetType } from './set-password/forms'

it.each<[SetType, originPwd: string, pwd: string, rePwd: string, fault: string]>([
  ['setPwd', '', '', '', '请填写完整'],
  ['setPwd', '', '12345', '123456', '两次输入的密码不一致'],
  ['setPwd', '', '12345', '12345', '请输入6位数字的支付密码'],
  ['changePwd', '12345', '123456', '123456', '请输入6位数字的支付密码'],
  ['changePwd', '', '123456', '123456', '请填写完整'],
  ['forgetPwd', '', '123456', '123456', ''],
])('%s with "%s", "%s" and "%s": %s', (setType, originPwd, pwd, rePwd, fault) => {
  expect(validatePassword(setType, { originPwd, pwd, rePwd })).toBe(fault)
})

test('passwords leave the page as digests only', () => {
  const form = { originPwd: '654321', pwd: '123456', rePwd: '123456' }
  const sent = (['setPwd', 'changePwd', 'forgetPwd'] as const).map(type => requestOf(type, form, { code: '9' })[1])
  const [fresh, former] = ['e10adc3949ba59abbe56e057f20f883e', 'c33367701511b4f6020ec61ded352059']
  expect(sent).toEqual([
    { mobile: '', password: fresh },
    { new_password: fresh, old_password: former },
    { password: fresh, code: '9' },
  ])
})

beforeEach(() => {
  localStorage.clear()
  vi.useFakeTimers({ now: new Date('2026-03-01T10:00:00.400') })
  return () => vi.useRealTimers()
})

test('the next code waits for a minute, also when the page is closed meanwhile', () => {
  function visit() {
    const page = { listeners: new Map() } as unknown as Page
    let lock!: ReturnType<typeof useCodeLock>
    const screen = mount(
      { setup: () => ((lock = useCodeLock()), () => null) },
      { global: { provide: { [PAGE as symbol]: page } } },
    )
    raise(page, 'show')
    return { ...lock, close: () => screen.unmount() }
  }
  const first = visit()
  expect(first.count.value).toBeUndefined()
  first.note()
  first.lock()
  expect(first.count.value).toBe(60)
  first.close()

  vi.advanceTimersByTime(25_000)
  const second = visit()
  expect(second.count.value).toBe(35)
  vi.advanceTimersByTime(35_000)
  expect(second.count.value).toBe(0)
  vi.advanceTimersByTime(1000)
  expect(second.count.value).toBeUndefined()
  second.close()
  expect(visit().count.value).toBeUndefined()

  first.note()
  vi.setSystemTime(Date.now() - 600_000)
  expect(visit().count.value).toBeUndefined()
})
