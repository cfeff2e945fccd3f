import { beforeEach, expect, it, vi } from 'vitest'
import { subscriptions } from '@/config/subscribe'
import { feedback } from '@/platform/feedback'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { useNoticeStore } from '@/store/notice'
import { useRootStore } from '@/store/root'
import { $api } from './api'
import { callSubscribe, handleSubscribe, handleSubscribeMsg } from './subscribe'

let services: ReturnType<typeof fakeServices>

beforeEach(() => {
  localStorage.clear()
  services = fakeServices()
  restart()
})

it('takes the template ids from the build settings', () => {
  const { templateId } = subscriptions('stage', { coupons: ['c1'], spellReturn: ['r1', 'r2', 'r3'] })
  expect(templateId.coupons).toEqual(['c1'])
  expect(templateId.spellReturn[2]).toEqual({ template_id: 'r3', type: 6 })
  expect([templateId.period, templateId.orderTemplate[0]!.length]).toEqual([undefined, 43])
})

it('answers for each template, and with nothing where there are none', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  expect((await callSubscribe('templateId.orderTemplate', true)).map(({ isAccept }) => isAccept)).toEqual([
    false,
    false,
    false,
  ])
  expect(await callSubscribe('templateId.period')).toEqual([])
  expect(log).toHaveBeenCalledOnce()
})

it('says that a notification is switched only when the server has done so', async () => {
  useRootStore().USER_LOGIN({ token: 't', wechatMobile: '138' })
  services.answers[$api.getNoticeState] = { code: 200, integral: 1 }
  services.answers[$api.subscribeNotify] = offline
  await handleSubscribe('integral', 1)
  expect(feedback.toast?.text).not.toBe('已订阅')
  delete services.answers[$api.subscribeNotify]
  await handleSubscribe('integral', 1)
  expect(feedback.toast?.text).toBe('已订阅')
  await vi.waitFor(() => expect(useNoticeStore().integral).toBe(1))

  services.answers[$api.subscribeMsg] = { code: 4001 }
  await expect(handleSubscribeMsg(['a'], 1)).rejects.toBeTruthy()
  expect(services.asked($api.subscribeMsg)).toEqual([[{ template_id: 'a', type: 1 }]])
})
