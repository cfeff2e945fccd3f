import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { launch, show } from './launch'
import { getSystemInfo } from './platform/device'
import { feedback } from './platform/feedback'
import { type NetworkState, onNetworkStatusChange } from './platform/network'
import { tabBar } from './platform/pageControls'
import { currentPages, navigateTo, startPages } from './platform/pages'
import { fakeServices, offline, restart } from './store/fakeServices'
import { useGoodsStore, useMallStore, useRootStore } from './store'
import { $api } from './utils/api'

vi.mock('./platform/device', async original => ({
  ...(await original<typeof import('./platform/device')>()),
  getSystemInfo: vi.fn(),
}))
vi.mock('./platform/network', async original => ({
  ...(await original<typeof import('./platform/network')>()),
  getNetworkType: async () => ({ isConnected: true, networkType: 'wifi' }),
  onNetworkStatusChange: vi.fn(),
}))

const phone = (platform: string, model = '', brand = '') =>
  vi.mocked(getSystemInfo).mockReturnValue({ platform, model, brand, statusBarHeight: 20 } as never)
const entry = { path: 'pages/tabs/index', query: {}, scene: 1001 }

let services: ReturnType<typeof fakeServices>

beforeEach(() => {
  localStorage.clear()
  services = fakeServices()
  restart()
  tabBar.hidden.clear()
  feedback.modals = []
  phone('android')
})
afterEach(() => vi.useRealTimers())

describe('launch', () => {
  it('restores the user and asks whether they are new', async () => {
    useRootStore().USER_LOGIN({ token: 't', userId: 'A', wechatMobile: '138' })
    restart()
    services.answers[$api.checkNewUser] = { code: 200, datas: { show: true } }
    launch({ ...entry, path: 'views/topic/index', query: { mode: 'draft', gdt_vid: 'g1' } })
    expect(useRootStore()).toMatchObject({ isLogin: true, wePageMode: 'draft', click_id: 'g1', navHeight: 64 })
    await vi.waitFor(() => expect(useRootStore().isNewUser).toBe(true))
  })

  it('goes on when the phone says nothing of itself', () => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    useRootStore().USER_LOGIN({ token: 't', wechatMobile: '138' })
    restart()
    vi.mocked(getSystemInfo).mockImplementation(() => {
      throw new Error('getSystemInfo:fail')
    })
    launch(entry)
    expect(useRootStore()).toMatchObject({ isLogin: true, navHeight: 44 })
  })

  it.each([
    ['android', { message: '0' }, 1, false],
    ['ios', { message: '1' }, 1, false],
    ['ios', { message: '0' }, 0, true],
    ['ios', offline, 1, true],
  ])('on %s with the switch %o keeps it as %i', async (platform, reply, globalSwitch, memberTabHidden) => {
    phone(platform)
    services.answers[$api.globalSwitch] = reply === offline ? offline : { code: 200, ...reply }
    launch(entry)
    await vi.waitFor(() => expect(services.asked($api.globalSwitch)).toHaveLength(1))
    await new Promise(resolve => setTimeout(resolve))
    expect(useRootStore().globalSwitch).toBe(globalSwitch)
    expect(tabBar.hidden.size > 0).toBe(memberTabHidden)
  })
})

describe('show', () => {
  it('takes over who and what brought the user, and reports a scanned code', async () => {
    vi.useFakeTimers()
    useRootStore().SET_TABPOPUPISSHOW({ key: 'mall', flag: false })
    const scene = encodeURIComponent(encodeURIComponent('dis_id=77'))
    show({ ...entry, scene: 1011, query: { scene } })
    expect(useGoodsStore().scene).toBe(1011)
    expect(useMallStore().dis_id).toBe('77')
    expect(useRootStore().tabPopupIsShow.mall).toBe(true)

    show({ ...entry, query: { scene: encodeURIComponent('m_a=A1=x&m_c=C1&sid=S3') } })
    await vi.advanceTimersByTimeAsync(2000)
    expect(useRootStore().pageCrm).toEqual({ activityCode: 'A1', channelCode: 'C1', pageId: '', ds_uid: 'S3' })
    vi.useRealTimers()
    await vi.waitFor(() => expect(services.asked($api.getCrmUpload)).toMatchObject([{ activityCode: 'A1' }]))
  })

  it('takes a broken scene for none', async () => {
    vi.useFakeTimers()
    show({ ...entry, query: { scene: 'dis_id=5&m_a=A1&x=%E4%' } })
    await vi.advanceTimersByTimeAsync(2000)
    expect(useMallStore().dis_id).toBe('')
    expect(useRootStore().pageCrm).toEqual({})
  })
})

it('reads the pets once at the start, and again on each return, also for a user who had none', async () => {
  useRootStore().USER_LOGIN({ token: 't', userId: 'A', wechatMobile: '138' })
  restart()
  const root = useRootStore()
  launch(entry)
  show(entry)
  await vi.waitFor(() => expect(root.isPetListStale).toBe(false))
  expect(services.asked($api.getPetListNew)).toHaveLength(1)
  services.answers[$api.getPetListNew] = { code: 200, data: [{ petId: 'P1' }] }
  show(entry)
  // a page does not load anew, or wait, while only the app looks whether anything has changed
  expect(root.isPetListStale).toBe(false)
  await vi.waitFor(() => expect(root.currentPet.petId).toBe('P1'))
})

it('keeps no id from a link that would make every later call too long', () => {
  const id = 'x'.repeat(9000)
  launch({ ...entry, query: { gdt_vid: id } })
  show({ ...entry, query: { scene: `dis_id=${id}` } })
  expect([useRootStore().click_id, useMallStore().dis_id]).toEqual(['', ''])
})

describe('the network on iOS', () => {
  it('says once that the connection is lost; the user stays, and a missing switch is asked for again', async () => {
    phone('ios')
    services.answers[$api.globalSwitch] = offline
    launch(entry)
    await vi.waitFor(() => expect(services.asked($api.globalSwitch)).toHaveLength(1))
    await new Promise(resolve => setTimeout(resolve))

    if (!currentPages().length) await startPages()
    navigateTo({ url: '/app/mall/page/buyCar' })
    await vi.waitFor(() => expect(currentPages()).toHaveLength(2))
    const change = vi.mocked(onNetworkStatusChange).mock.lastCall![0]
    const turn = (isConnected: boolean) => change({ isConnected } as NetworkState)
    turn(false)
    turn(false)
    expect(feedback.modals).toMatchObject([{ content: '当前设备无网络或网络较差' }])
    feedback.modals[0]!.answer('confirm')

    services.answers[$api.globalSwitch] = { code: 200, message: '1' }
    turn(true)
    await vi.waitFor(() => expect(tabBar.hidden.size).toBe(0))
    turn(true)
    expect(services.asked($api.globalSwitch)).toHaveLength(2)
    expect(currentPages()).toHaveLength(2)
  })
})
