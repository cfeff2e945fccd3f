import { beforeEach, expect, test, vi } from 'vitest'
import { useRootStore } from '@/store'
import { restart } from '@/store/fakeServices'
import { askToSignIn } from '@/utils/login'
import { push } from '@/utils/router'
import { wechat } from '@/utils/wechat'
import { openShortcut } from './shortcuts'

vi.mock('@/utils/router')
vi.mock('@/utils/login', async original => ({ ...(await original<object>()), askToSignIn: vi.fn() }))
vi.mock(import('@/config/env'), async original => {
  const { envConfig, ...rest } = await original()
  return { ...rest, envConfig: { ...envConfig, VUE_APP_INSURANCE_APPID: 'safe' } }
})

beforeEach(() => {
  localStorage.clear()
  restart()
  vi.mocked(push).mockClear()
})

test('a page opens at once, or after the sign-in that it needs', async () => {
  await openShortcut({ name: '秒杀', mini_url: ' /app/mall /page/secondsKill\n' })
  expect(push).toHaveBeenLastCalledWith('/app/mall/page/secondsKill')
  const coupons = { name: '优惠券', mini_url: '/app/coupon/index', is_login: 1 }
  vi.mocked(askToSignIn).mockResolvedValueOnce(false)
  await openShortcut(coupons)
  expect(push).toHaveBeenCalledTimes(1)
  vi.mocked(askToSignIn).mockResolvedValueOnce(true)
  await openShortcut(coupons)
  expect(push).toHaveBeenLastCalledWith('/app/coupon/index')
})

test('only the insurance program learns who comes', async () => {
  const launch = vi.spyOn(wechat, 'launchMiniProgram').mockReturnValue(undefined)
  await openShortcut({ name: '保险', mini_url: 'app|id=safe;url=pages/x' })
  expect(launch).toHaveBeenLastCalledWith({ id: 'safe', url: 'pages/x' }, '?loginstatus=1')
  useRootStore().USER_LOGIN({ userId: 'A', token: 'a', wechatMobile: '13800000001' })
  await openShortcut({ name: '保险', mini_url: 'app|id=safe;url=pages/x' })
  expect(launch).toHaveBeenLastCalledWith({ id: 'safe', url: 'pages/x' }, '?loginstatus=2&usermobile=13800000001')
  await openShortcut({ name: '课程', mini_url: 'app|id=other;url=pages/y' })
  expect(launch).toHaveBeenLastCalledWith({ id: 'other', url: 'pages/y' }, '')
})
