/*
 * Checks that signing out ends the login when the service agrees or no longer knows the session,
 * and keeps it when the service refuses, is out of reach or something else answers.
 */
import { expect, it } from 'vitest'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { signOut } from './signOut'

it.each([
  ['the service agrees', { code: 200 }, true],
  ['the service no longer knows the session', { code: 4003, message: '登录已过期' }, true],
  ['the service refuses', { code: 500, message: '系统维护中' }, false],
  ['the service cannot be reached', offline, false],
  ['something else answers in its place', '<html>Wi-Fi</html>', false],
])('when %s', async (_, answer, isOut) => {
  // Storage is emptied before the restart and the login, so no case builds on what an earlier one
  // stored.
  localStorage.clear()
  fakeServices({ [$api.mallExit]: () => answer })
  restart()
  useRootStore().USER_LOGIN({ userId: 'A', token: 'token-a', wechatMobile: '13800000001' })
  // The result and the store must agree.
  expect(await signOut()).toBe(isOut)
  expect(useRootStore().isLogin).toBe(!isOut)
})
