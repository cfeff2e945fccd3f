import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import { type Page, raise } from '@/platform/pages'
import { fakeServices } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { push, replace, type RouteOptions } from '@/utils/router'
import KvPayButton from './KvPayButton.vue'

const page = vi.hoisted(() => ({ listeners: new Map() }) as unknown as Page)
vi.mock('@/platform/pages', async original => ({ ...(await original<object>()), currentPage: () => page }))
vi.mock('@/utils/router', async original => ({
  ...(await original<typeof import('@/utils/router')>()),
  push: vi.fn(),
  replace: vi.fn(),
}))

const numbers = { order_sn: 'O1', pay_sn: 'P1', order_id: 7 }
let services: ReturnType<typeof fakeServices>
beforeEach(() => {
  vi.clearAllMocks()
  services = fakeServices({ [$api.getOrderPayMethods]: { code: 200, data: { is_jump_cashier: true, pay_type: 8 } } })
})

function place(props: object) {
  const global = { provide: { [PAGE as symbol]: page } }
  const button = mount(KvPayButton, { props: { payMoney: 12.5, payMoneyUnit: 'yuan', ...props }, global })
  return { tap: () => button.trigger('click'), vm: button.vm }
}

test('hands an order over once, and again when the user comes back', async () => {
  const submit = vi.fn()
  const { tap, vm } = place({ beforePayFn: submit, isPeriod: 'true' })
  await tap()
  await tap()
  expect(submit).toHaveBeenCalledOnce()

  vm.setPayStatus(2, numbers)
  vm.setPayStatus(2, numbers)
  await flushPromises()
  expect(services.asked($api.getOrderPayMethods)).toEqual([{ financeCode: '', orderSource: '01', payMoney: 1250 }])
  expect(push).toHaveBeenCalledOnce()
  const { query } = vi.mocked(push).mock.calls[0]![0] as RouteOptions
  expect(query).toMatchObject({ ...numbers, order_amount: 1250, recommendPayType: 8, isPeriod: true, pintuan: false })

  await tap()
  expect(submit).toHaveBeenCalledOnce()
  raise(page, 'show')
  await tap()
  expect(submit).toHaveBeenCalledTimes(2)
  // the app comes back to the front while the order is being created
  raise(page, 'show')
  await tap()
  expect(submit).toHaveBeenCalledTimes(2)
})

test.each([
  [{ activity_type: '19', wxPayFailTo: 'orderList' }, '/app/mall/page/orderList?isvr=0'],
  [{}, expect.objectContaining({ path: '/app/goods/checkstand' })],
])('without the cashier an order of %j goes to its place', async (props, place_) => {
  services.answers[$api.getOrderPayMethods] = { code: 200, data: { is_jump_cashier: false } }
  await place(props).tap()
  await flushPromises()
  expect(vi.mocked(replace).mock.calls).toEqual([[place_]])
})

test('works again after a page has failed to create its order', async () => {
  const submit = vi.fn().mockRejectedValue(new Error('offline'))
  const handled = vi.fn()
  process.on('unhandledRejection', handled)
  const { tap } = place({ beforePayFn: submit })
  await tap()
  await flushPromises()
  await tap()
  await new Promise(resolve => setTimeout(resolve))
  process.off('unhandledRejection', handled)
  expect(submit).toHaveBeenCalledTimes(2)
})
