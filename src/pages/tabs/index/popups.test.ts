import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import { type Page, raise } from '@/platform/pages'
import { useRootStore } from '@/store'
import { fakeServices, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { useHomePopups } from './popups'

const page = { phase: 'shown', listeners: new Map() } as unknown as Page
const agreement = { protocolType: 1, protocolStatus: 2, protocolCode: 'P', protocolLevel: 'L' }
const signIn = () => useRootStore().USER_LOGIN({ userId: 'A', token: 'a', wechatMobile: '138' })

let services: ReturnType<typeof fakeServices>
beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  page.listeners.clear()
  services = fakeServices({
    [$api.getIndexVoucher]: { code: 200, datas: { show: 1, voucher: [] } },
    [$api.userDepositAgreement]: { success: true, statusCode: 200, result: [agreement] },
    [$api.getNewPeopleGoodsList]: { code: 200, data: [{ goods_id: 1 }] },
  })
  restart()
})
afterEach(() => void vi.useRealTimers())

async function open(wasNewPerson = 0) {
  let popups!: ReturnType<typeof useHomePopups>
  const Home = { setup: () => ((popups = useHomePopups(wasNewPerson)), () => null) }
  mount(Home, { global: { provide: { [PAGE as symbol]: page } } })
  await flushPromises()
  return popups
}
async function becomeNew(tag = 1) {
  useRootStore().$patch({ isNewPerson: tag, newPersonActive: true })
  await flushPromises()
}

/** Closes one popup after another until none is left. Answers with their names. */
async function walkThrough({ current, remove }: Awaited<ReturnType<typeof open>>) {
  const seen: string[] = []
  while (current.value) {
    seen.push(current.value.name)
    remove(current.value.name)
    await flushPromises()
  }
  return seen
}

it('shows one popup at a time, in the order in which they came', async () => {
  signIn()
  const popups = await open()
  expect(popups.current.value?.name).toBe('vouchers')
  await becomeNew()
  await vi.advanceTimersByTimeAsync(1000)
  expect(popups.current.value?.name).toBe('vouchers')
  expect(await walkThrough(popups)).toEqual(['vouchers', 'agreement', 'newcomer', 'server'])
})

it.each([
  ['had been new before', () => becomeNew(), 1],
  ['saw another popup in this run', () => useRootStore().IS_SHOW_POPUPS(), 0],
  ['comes while no campaign runs', () => {}, 0, false],
])('does not greet a user who %s', async (_, prepare, wasNewPerson, active = true) => {
  services.answers[$api.getIndexVoucher] = { code: 200, datas: {} }
  await prepare()
  const popups = await open(wasNewPerson)
  useRootStore().$patch({ isNewPerson: 1, newPersonActive: active })
  await flushPromises()
  expect(await walkThrough(popups)).toEqual([])
})

it('removes the greeting when the user is no longer new', async () => {
  services.answers[$api.getIndexVoucher] = { code: 200, datas: {} }
  const popups = await open()
  await becomeNew()
  expect(popups.current.value?.name).toBe('newcomer')
  await becomeNew(3)
  expect(popups.current.value).toBeUndefined()
})

it('greets a new user whom the mall did not know at first', async () => {
  services.answers[$api.getIndexVoucher] = { code: 200, datas: {} }
  signIn()
  const popups = await open()
  services.answers[$api.getNewPersonFlag] = { code: 200, datas: { newcomer_tag: 1, activity_exist: 1 } }
  await useRootStore().getIsNewPerson()
  await flushPromises()
  popups.remove('agreement')
  expect(popups.current.value?.name).toBe('newcomer')
})

it('asks about the agreement until it is answered, then once each time the app comes back', async () => {
  services.answers[$api.getIndexVoucher] = { code: 200, datas: {} }
  services.answers[$api.userDepositAgreement] = { success: false, statusCode: 500 }
  const asked = () => services.asked($api.userDepositAgreement).length
  const popups = await open()
  expect(asked()).toBe(0)
  signIn()
  const show = async () => {
    raise(page, 'show')
    await flushPromises()
    return asked()
  }
  expect(await show()).toBe(1)
  services.answers[$api.userDepositAgreement] = { success: true, statusCode: 200, result: [agreement] }
  expect(await show()).toBe(2)
  expect(popups.current.value).toEqual({ name: 'agreement', data: agreement })
  expect(await show()).toBe(2)
  useRootStore().SET_PROTOCOLISSHOW(true)
  expect(await show()).toBe(3)
})
