import { beforeEach, describe, expect, it, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { currentPages, navigateBack, navigateTo, reLaunch, startPages } from '@/platform/pages'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { useRootStore } from '@/store/root'
import { $api } from './api'
import { $http } from './appRequest'
import {
  askToSignIn,
  checkLogin,
  checkLogin2,
  endSession,
  loginConfirm2,
  loginConfirmCancel,
  loginGuards,
  logout,
  rePhoneNumber,
} from './login'

vi.mock('@/platform/profile', () => ({ getLoginCode: async () => [undefined, { code: 'code' }] }))

const user = { userId: 'A', token: 'token-a', wechatMobile: '13800000001' }
const routes = () => currentPages().map(({ route }) => route)
const LOGIN = 'app/authorize/miniLogin'

let services: ReturnType<typeof fakeServices>

beforeEach(async () => {
  localStorage.clear()
  services = fakeServices()
  restart()
  feedback.modals = []
  if (currentPages().length) reLaunch({ url: '/pages/tabs/index' })
  else await startPages()
})

describe('guards', () => {
  it('let a signed-in user pass and show nothing', async () => {
    useRootStore().USER_LOGIN(user)
    expect(await Promise.all([loginConfirm2(), loginConfirmCancel(), checkLogin()])).toEqual([true, true, true])
    expect(feedback.modals).toEqual([])
    expect(routes()).toEqual(['pages/tabs/index'])
  })

  it('offer the sign-in page, or open it at once', async () => {
    const onCancel = vi.fn()
    expect(await loginConfirmCancel(true, { showCancel: true, onCancel })).toBe(false)
    expect(feedback.modals).toMatchObject([{ content: '您当前未登录,是否去登录?', showCancel: true }])
    feedback.modals[0]!.answer('cancel')
    await vi.waitFor(() => expect(onCancel).toHaveBeenCalled())
    expect(routes()).not.toContain(LOGIN)

    await loginGuards().loginConfirm2()
    expect(feedback.modals).toMatchObject([{ content: '您当前未进行登录,是否去登录?', showCancel: false }])
    feedback.modals[0]!.answer('confirm')
    await vi.waitFor(() => expect(routes()).toContain(LOGIN))

    reLaunch({ url: '/pages/tabs/index' })
    expect(await loginConfirm2(false)).toBe(false)
    expect(feedback.modals).toEqual([])
    expect(routes()).toContain(LOGIN)
  })

  it.each([
    ['goes on after the sign-in', user, true],
    ['does not go on without it', undefined, false],
  ])('what a visitor has tapped %s', async (_, signedIn, goesOn) => {
    const answer = vi.fn()
    void askToSignIn().then(answer)
    await vi.waitFor(() => expect(routes()).toContain(LOGIN))
    if (signedIn) useRootStore().USER_LOGIN(signedIn)
    expect(answer).not.toHaveBeenCalled()
    navigateBack()
    await vi.waitFor(() => expect(answer).toHaveBeenCalledWith(goesOn))
  })

  it('wait for a sign-in that is on its way', async () => {
    const root = useRootStore()
    await root.setLoginRequest(false)
    const answer = vi.fn()
    void checkLogin2().then(answer)
    await root.setLoginRequest(false)
    await Promise.resolve()
    expect(answer).not.toHaveBeenCalled()
    root.USER_LOGIN(user)
    await root.setLoginRequest(true)
    await vi.waitFor(() => expect(answer).toHaveBeenCalledWith(true))
  })
})

describe('the end of a session', () => {
  it('signs out here only if the server did, when the user asked for it', async () => {
    useRootStore().USER_LOGIN(user)
    services.answers[$api.mallExit] = { code: 500 }
    await logout()
    expect(useRootStore().isLogin).toBe(true)
    services.answers[$api.mallExit] = { code: 200 }
    await logout()
    expect(useRootStore().isLogin).toBe(false)
  })

  it('signs out at once and opens one sign-in page, however many calls learn of it', async () => {
    useRootStore().USER_LOGIN(user)
    Object.assign(services.answers, {
      [$api.mallExit]: offline,
      '/a': { code: 1, statusCode: 4003 },
      '/b': { code: 1, statusCode: 4003 },
    })
    await Promise.allSettled([$http.get('/a'), $http.get('/b'), $http.get('/a')])
    expect([useRootStore().isLogin, useRootStore().userinfo]).toEqual([false, {}])
    await vi.waitFor(() => expect(routes()).toEqual(['pages/tabs/index', LOGIN]))
    endSession()
    expect(routes()).toEqual(['pages/tabs/index', LOGIN])
    await vi.waitFor(() => expect(services.asked($api.mallExit)).toHaveLength(1))
  })
})

describe('the sign-in with the phone number of WeChat', () => {
  const granted = { detail: { errMsg: 'getPhoneNumber:ok', encryptedData: 'e', iv: 'i', code: 'c' } }

  beforeEach(() => {
    // the service knows the number only once it has been handed over
    services.answers[$api.preLogin] = () => ({
      code: 200,
      data: services.asked($api.getPhoneNumber).length ? user : { token: 'token-a' },
    })
    navigateTo({ url: `/${LOGIN}` })
  })

  it('ends with a signed-in user on the page before', async () => {
    await vi.waitFor(() => expect(routes()).toContain(LOGIN))
    await rePhoneNumber(granted)
    expect(useRootStore()).toMatchObject({ isLogin: true, userinfo: user })
    await vi.waitFor(() => expect(routes()).toEqual(['pages/tabs/index']))
  })

  it('rejects when the number is refused or cannot be read, or the service fails', async () => {
    await expect(rePhoneNumber({ detail: { errMsg: 'getPhoneNumber:fail user deny' } })).rejects.toBeTruthy()
    services.answers[$api.getPhoneNumber] = { code: 500 }
    await expect(rePhoneNumber(granted)).rejects.toBeTruthy()
    expect(feedback.toast?.text).toBe('手机号解析出了一些问题,请重新点击登录按钮')
    services.answers[$api.preLogin] = offline
    await useRootStore().logout()
    await expect(rePhoneNumber(granted)).rejects.toBeTruthy()
    expect(useRootStore().isLogin).toBe(false)
  })
})
