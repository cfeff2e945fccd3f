import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { PAGE } from '@/platform/pageEvents'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { push } from '@/utils/router'
import { buyAsNewcomer } from './buyAsNewcomer'
import BuyAgain from './BuyAgain.vue'
import InvoiceRow from './InvoiceRow.vue'

const page = vi.hoisted(() => ({ route: 'p', query: {}, phase: 'shown', loaded: true, listeners: new Map() }))
vi.mock('@/utils/router', async original => ({ ...(await original<object>()), push: vi.fn() }))
vi.mock('@/platform/pages', async original => ({ ...(await original<object>()), currentPage: () => page }))

const AGAIN = '/index.php?act=member_cart&op=buy_again'
const ADD = '/index.php?act=member_cart&op=cart_add'
const global = { provide: { [PAGE as symbol]: page }, stubs: { teleport: true } }
let services: ReturnType<typeof fakeServices>
enableAutoUnmount(afterEach)
beforeEach(() => {
  localStorage.clear()
  vi.clearAllMocks()
  feedback.toast = undefined
  services = fakeServices()
  restart()
})

const goods = (id: number) => ({ goods_id: id, goods_num: id - 9, goods_name: `商品${id}`, goods_image: '' })

it('names what is sold out before the rest goes into the cart', async () => {
  services.answers[AGAIN] = { code: 200, datas: { success_goods: [goods(11), goods(10)], fail_goods: [goods(12)] } }
  const again = mount(BuyAgain, { global, attachTo: document.body })
  await again.vm.buyGoods(5103)
  await flushPromises()
  expect(document.body.textContent).toContain('以下商品库存不足')
  expect(document.body.textContent).toContain('商品12')
  expect(services.asked(ADD)).toEqual([])

  const button = [...document.querySelectorAll('button')].find(({ textContent }) => textContent?.includes('加入购物车'))
  button!.click()
  await vi.waitUntil(() => feedback.toast?.text === '添加成功')
  expect(services.asked(ADD)).toMatchObject([{ goods_ids: '11|2,10|1,' }])
  await vi.waitUntil(() => vi.mocked(push).mock.calls.length)
  expect(push).toHaveBeenCalledWith('/app/mall/page/buyCar')
})

it.each([
  ['a refusal', { code: 400, datas: { error: '商品已下架' } }, '商品已下架，再看看其他商品吧~'],
  ['no answer', offline, '发送请求失败，请稍后重试'],
])('shows %s for a service', async (_, answer, text) => {
  services.answers[$api.vr_buy_step1] = answer
  const again = mount(BuyAgain, { global, attachTo: document.body })
  await again.vm.buyService({ order_type: '1', goods_id: 1, goods_num: 2 })
  await flushPromises()
  expect(document.body.textContent).toContain(text)
  expect(document.body.textContent?.includes('再看看')).toBe(text.includes('再看看'))
  expect(push).not.toHaveBeenCalled()
})

it.each([
  [0, true, '申请开票', { path: '/app/invoice/apply-form', query: { order_sn: '6' } }],
  [0, false, '申请开票', '只有订单已完成才能开票'],
  [9, true, '申请开票', '此订单已超过30天开票期，不能进行开票'],
  [1, true, '查看发票', { path: '/app/invoice/detail', query: { order_sn: '6' } }],
])('offers the invoice in state %i, finished %s', async (invoice_status, finished, text, outcome) => {
  services.answers[$api.invoiceStatus] = { code: 200, invoice_status }
  const row = mount(InvoiceRow, { props: { orderSn: '6', finished }, global })
  await flushPromises()
  expect(row.text()).toContain(text)
  await row.get('button').trigger('click')
  expect(vi.mocked(push).mock.calls[0]?.[0] ?? feedback.toast?.text).toEqual(outcome)
})

it.each([{ code: 200, invoice_status: 8 }, offline])('shows no row where there is no invoice', async answer => {
  services.answers[$api.invoiceStatus] = answer
  const row = mount(InvoiceRow, { props: { orderSn: '6' }, global })
  await flushPromises()
  expect(row.text()).toBe('')
})

it.each([
  ['is new', { code: 200, datas: { newcomer_tag: 1 } }, 1, undefined],
  ['is no longer new', { code: 200, datas: { newcomer_tag: 2 } }, 0, '抱歉，您已不符合新人身份'],
  // the checkout would ask the full price
  ['may no longer be new', offline, 0, '发送请求失败，请稍后重试'],
])('sells at the price for newcomers to a user who %s', async (_, answer, checkouts, text) => {
  useRootStore().userinfo = { userId: 'A', wechatMobile: '1' }
  useRootStore().isLogin = true
  services.answers[$api.getNewPersonFlag] = answer
  await buyAsNewcomer(201001)
  expect(push).toHaveBeenCalledTimes(checkouts)
  expect(feedback.toast?.text).toBe(text)
})
