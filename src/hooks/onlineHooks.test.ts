import { beforeEach, expect, it, vi } from 'vitest'
import { quickInquiry } from '@/domain/consultation/miniProgram'
import { feedback } from '@/platform/feedback'
import { launchMiniProgram } from '@/platform/miniProgram'
import { currentPages, reLaunch, startPages } from '@/platform/pages'
import { fakeServices, restart } from '@/store/fakeServices'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { onlineHooks } from './onlineHooks'

vi.mock('@/platform/miniProgram', () => ({ launchMiniProgram: vi.fn() }))
const opened = () => vi.mocked(launchMiniProgram).mock.calls.map(([{ path }]) => path)
const top = () => currentPages().at(-1)!

let services: ReturnType<typeof fakeServices>

beforeEach(async () => {
  localStorage.clear()
  vi.clearAllMocks()
  Object.assign(feedback, { modals: [], toast: undefined })
  services = fakeServices({ [$api.getDoctorDistribute]: { code: 200, data: { doctor_code: 'D7' } } })
  restart()
  useRootStore().USER_LOGIN({ userId: 'A', token: 'a', wechatMobile: '13800000001' })
  if (currentPages().length) reLaunch({ url: '/pages/tabs/index' })
  else await startPages()
})

const SUBMIT = '/app/inquiriesOrder/submit?type=1&doctor_code=D7&defaultPetId=12&petPickDisable=true&signId='

const TAB = 'pages/tabs/index'

it.each([
  ['nothing yet', { state: 1, order_sn: '9' }, [SUBMIT, TAB]],
  ['no order number', { state: 2 }, [SUBMIT, TAB]],
  ['an unpaid one', { state: 2, order_sn: '9' }, ['app/onlineInquiries/inquiriesOrderDetail']],
  ['one under way', { state: 3, order_sn: '9', easemob_group_id: 'g1' }, ['/app/chat/chat?groupId=g1', TAB]],
  ['one without a chat', { state: 3, order_sn: '9' }, [TAB]],
])('goes on from the latest consultation: %s', async (_, latest, places) => {
  services.answers[$api.getLatestOrder] = { code: 200, data: latest }
  await onlineHooks().distributeEntryPage({ defaultPetId: 12, petPickDisable: true })
  expect(services.asked($api.getLatestOrder)).toEqual([{ consult_type: 1, doctor_code: 'D7' }])
  await vi.waitFor(() => expect([...opened(), top().route]).toEqual(places))
})

it('tells the mini program by which channel the user came to the online hospital', async () => {
  services.answers[$api.getLatestOrder] = { code: 200, data: { state: 1 } }
  await onlineHooks().distributeEntryPage({ chan_id: 'c1' })
  const rest = 'image_price=0&image_duration=0&chan_id=c1&appointment_id='
  await vi.waitFor(() =>
    expect(opened()).toEqual([`/app/inquiriesOrder/submit?type=1&consult_model=1&doctor_code=D7&${rest}`]),
  )
})

it('sends a signed-out user to the sign-in page at once', async () => {
  useRootStore().USER_EXIT()
  // it waits there for the user
  void onlineHooks().distributeEntryPage()
  await vi.waitFor(() => expect(top().route).toBe('app/authorize/miniLogin'))
  expect([feedback.modals, services.asked($api.getDoctorDistribute)]).toEqual([[], []])
})

it.each([
  ['当前医生都不在线，可电话咨询_01000001234', '当前医生都不在线，可电话咨询'],
  ['当前医生都不在线', '当前医生都不在线'],
])('offers a phone call when no doctor is on duty: %s', async (message, content) => {
  services.answers[$api.getDoctorDistribute] = { code: '4012', message }
  await onlineHooks().distributeEntryPage()
  expect(feedback.modals).toMatchObject([{ content, cancelText: '不用了', confirmText: '打电话' }])
  feedback.modals[0]!.answer('confirm')
  if (message === content) await vi.waitFor(() => expect(feedback.toast?.text).toBe('暂无电话'))
  else await vi.waitFor(() => expect(feedback.modals).toMatchObject([{ content: '01000001234' }]))
})

it('shows any other refusal in the words of the service', async () => {
  services.answers[$api.getDoctorDistribute] = { code: 400, message: '今日免费次数已用完' }
  await onlineHooks().distributeEntryPage()
  expect(feedback.toast?.text).toBe('今日免费次数已用完')
})

it('opens a quick consultation without any question', async () => {
  await quickInquiry()
  expect(opened()).toEqual(['/app/inquiriesOrder/submit?defaultPetId=&petPickDisable=&type=2&signId='])
})
