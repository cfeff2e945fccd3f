import { beforeEach, expect, it } from 'vitest'
import { feedback, hideToast } from '@/platform/feedback'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { useRootStore } from '@/store/root'
import { digitsOf } from '@/utils/text'
import { signIn } from './signIn'

const LOGIN = '/customer-api/user/login'
const CREATE = '/customer-api/user/create'
const anna = { userId: 'A', token: 'token-a', wechatMobile: '13800000001' }
const account = { token: 'token-b', scrm_user_id: 'B', mobile: '13800000002', member_name: '贝贝' }

beforeEach(() => {
  localStorage.clear()
  hideToast()
  restart()
  useRootStore().USER_LOGIN(anna)
})

it('creates the account of an unknown number and takes the user from there', async () => {
  const { asked } = fakeServices({
    [LOGIN]: { code: 204, data: { token: 'no user yet' } },
    [CREATE]: { code: 200, data: account },
  })
  expect(await signIn('13800000002', '012345')).toEqual({
    userId: 'B',
    wechatMobile: '13800000002',
    token: 'token-b',
    openId: '',
    member_name: '贝贝',
    syncStatus: 1,
  })
  expect(asked(CREATE)).toEqual([{ userMobile: '13800000002', code: '012345' }])
})

it.each([
  ['a refusal', { [LOGIN]: { code: 400, message: '验证码错误' } }, '验证码错误'],
  [
    'a refusal that comes like an answer',
    { [LOGIN]: { code: 4012, message: '帐号已冻结', data: account } },
    '帐号已冻结',
  ],
  ['an answer without a user', { [LOGIN]: { code: 200, data: null } }, '登录失败，请稍后重试'],
  ['no answer', { [LOGIN]: offline }, '发送请求失败，请稍后重试'],
  [
    'a failed creation',
    { [LOGIN]: { code: 204, data: { token: 'no user yet' } }, [CREATE]: { code: 500, message: '创建失败' } },
    '创建失败',
  ],
])('signs nobody in after %s, says why and leaves the present user alone', async (_, answers, message) => {
  fakeServices(answers)
  expect(await signIn('13800000002', '123456')).toBeUndefined()
  expect(feedback.toast?.text).toBe(message)
  expect(useRootStore()).toMatchObject({ isLogin: true, userinfo: anna })
})

it.each([
  ['138 0000-0001', '13800000001'],
  ['+86 13800000001', '13800000001'],
  ['008613800000001', '13800000001'],
  ['１３８ ００００ ０００１', '13800000001'],
  ['138000000012', '13800000001'],
  ['86', '86'],
])('reads the number %s', (text, digits) => expect(digitsOf(text, 11)).toBe(digits))
