import { beforeEach, expect, it, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { feedback } from '@/platform/feedback'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { readBuyStepVr1Query } from '@/domain/order/purchase'
import { replace } from '@/utils/router'
import type { PricedService } from './purchase'
import { useServiceOrder } from './useServiceOrder'

const screen = vi.hoisted(() => ({ page: { listeners: new Map() } }))
const showModal = vi.hoisted(() => vi.fn())
vi.mock('@/platform/pages', async original => ({ ...(await original<object>()), currentPage: () => screen.page }))
vi.mock('@/platform/feedback', async original => ({ ...(await original<object>()), useModal: () => showModal }))
vi.mock('@/utils/router', async original => ({ ...(await original<object>()), push: vi.fn(), replace: vi.fn() }))

const pricedAt = (goods_total: string) => ({ goods: { goods_total }, promotion: [] }) as unknown as PricedService
const created = { code: 200, datas: { order_sn: '7', order_id: 7 } }
const refused = (error: string) => ({ code: 400, datas: { error } })
let services: ReturnType<typeof fakeServices>
beforeEach(() => {
  vi.clearAllMocks()
  showModal.mockResolvedValue('confirm')
  services = fakeServices({ [$api.vr_buy_step3]: created })
  restart()
  // forgets the order that an earlier test has left behind
  bus.emit('VrOrderStatusChange')
})

/** `prices` is what the mall answers each time that it is asked again. */
function checkout(query: Record<string, string> = {}, prices = ['19.90'], shown = '19.90') {
  const purchase = readBuyStepVr1Query({ goods_id: '5', buynum: '1', ...query })
  const reprice = async () => pricedAt(prices.shift()!)
  const { submit } = useServiceOrder(purchase, { showRefusal: vi.fn(), openGoods: vi.fn(), reprice })
  return () => submit(pricedAt(shown), { remark: '' })
}
const payments = () => vi.mocked(replace).mock.calls.map(([route]) => (route as { query: object }).query)
const orders = () => services.asked($api.vr_buy_step3)

it('buys at the full price once the help of friends has ended', async () => {
  let asked = 0
  services.answers[$api.vr_buy_step3] = () => (asked++ ? created : refused('助力补贴活动已结束'))
  await checkout({ power_id: '3' }, ['19.90', '99.00'])()
  expect(orders().map(({ power_state }) => power_state)).toEqual(['', '1'])
  expect(payments()).toMatchObject([{ orderSn: '7', price: 9900 }])
})

it('orders nothing at a price that the buyer has not seen', async () => {
  await checkout({}, ['26.10'])()
  expect(orders()).toEqual([])
  expect(feedback.toast?.text).toBe('订单金额有更新，请确认后再提交')
})

it('opens no payment after the buyer has left the page', async () => {
  services.answers[$api.vr_buy_step3] = () => {
    screen.page = { listeners: new Map() }
    return created
  }
  await checkout()()
  expect(orders()).toHaveLength(1)
  expect(payments()).toEqual([])
})

it.each([
  ['is on its way', 1, 1990],
  ['was made meanwhile', 1, 1990],
  ['was paid meanwhile', 2, 2610],
  ['was made a while ago', 2, 2610],
])('after an order that was left and %s, the same again makes %i in all', async (state, count, price) => {
  let answer!: (reply: object) => void
  const waiting = new Promise<object>(resolve => (answer = resolve))
  services.answers[$api.vr_buy_step3] = () => (orders().length > 1 ? created : waiting)
  const first = checkout()()
  await vi.waitUntil(() => orders().length)
  screen.page = { listeners: new Map() }
  if (state !== 'is on its way') {
    answer(created)
    await first
  }
  if (state === 'was paid meanwhile') bus.emit('VrOrderStatusChange')
  if (state === 'was made a while ago') vi.setSystemTime(Date.now() + 60_000)

  // the first order has used up a discount
  const second = checkout({}, ['26.10'], '26.10')()
  await new Promise(resolve => setTimeout(resolve))
  answer(created)
  await Promise.all([first, second])
  vi.useRealTimers()
  expect(orders()).toHaveLength(count)
  expect(payments()).toMatchObject([{ orderSn: '7', price }])
})

it.each([
  ['is made', created, 1],
  ['is refused', refused('库存不足'), 0],
])('ends the prices for newcomers once their first order %s', async (_, answer, changes) => {
  services.answers[$api.vr_buy_step3] = answer
  useRootStore().isNewPerson = 1
  const renew = vi.fn()
  bus.on('pricesChange', renew)
  await checkout()()
  await new Promise(resolve => setTimeout(resolve))
  expect(renew).toHaveBeenCalledTimes(changes)
  bus.off('pricesChange', renew)
})

it.each([
  ['is gone', refused('团已取消'), 1],
  // the group may still be open
  ['cannot be asked for', offline, 0],
])('orders nothing for a group that %s', async (_, answer, questions) => {
  services.answers[$api.getPinOrderStatus] = answer
  await checkout({ isSpell: 'true', pin_head_order_sn: '8' })()
  expect(showModal).toHaveBeenCalledTimes(questions)
  expect(orders()).toEqual([])
})
