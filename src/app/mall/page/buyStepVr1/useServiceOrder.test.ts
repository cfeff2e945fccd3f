import { beforeEach, expect, it, vi } from 'vitest'
import { showModal } from '@/platform/feedback'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { readBuyStepVr1Query } from '@/utils/purchase'
import { replace } from '@/utils/router'
import type { ServiceGoods } from './purchase'
import { useServiceOrder } from './useServiceOrder'

const place = vi.hoisted(() => ({ page: {} }))
vi.mock('@/platform/pages', async original => ({ ...(await original<object>()), currentPage: () => place.page }))
vi.mock('@/platform/feedback', async original => ({ ...(await original<object>()), showModal: vi.fn() }))
vi.mock('@/utils/router', async original => ({ ...(await original<object>()), push: vi.fn(), replace: vi.fn() }))

const goodsAt = (goods_total: string) => ({ goods_total }) as ServiceGoods
const created = { code: 200, datas: { order_sn: '7', order_id: 7 } }
const refused = (error: string) => ({ code: 400, datas: { error } })
let services: ReturnType<typeof fakeServices>
beforeEach(() => {
  vi.clearAllMocks()
  vi.mocked(showModal).mockResolvedValue('confirm')
  services = fakeServices({ [$api.vr_buy_step3]: created })
  restart()
})

function checkout(query: Record<string, string> = {}) {
  const purchase = readBuyStepVr1Query({ goods_id: '5', buynum: '1', ...query })
  const reprice = vi.fn(async () => goodsAt('99.00'))
  const { submit } = useServiceOrder(purchase, { tell: vi.fn(), toGoods: vi.fn(), reprice })
  return () => submit({ goods: goodsAt('19.90'), phone: '1', policy: '', remark: '' })
}
const handedOver = () => vi.mocked(replace).mock.calls.map(([route]) => (route as { query: object }).query)
const orders = () => services.asked($api.vr_buy_step3)

it('buys without the help of friends at what it costs then', async () => {
  let asked = 0
  services.answers[$api.vr_buy_step3] = () => (asked++ ? created : refused('助力补贴活动已结束'))
  await checkout({ power_id: '3' })()
  expect(orders().map(({ power_state }) => power_state)).toEqual(['', '1'])
  expect(handedOver()).toMatchObject([{ orderSn: '7', price: 9900 }])
})

it('leaves a buyer alone who has gone to another page meanwhile', async () => {
  services.answers[$api.vr_buy_step3] = () => {
    place.page = {}
    return created
  }
  await checkout()()
  expect(orders()).toHaveLength(1)
  expect(handedOver()).toEqual([])
})

it.each([
  ['is gone', refused('团已取消'), 1],
  // nobody knows what has become of it
  ['cannot be asked for', offline, 0],
])('orders nothing for a group that %s', async (_, answer, questions) => {
  services.answers[$api.getPinOrderStatus] = answer
  await checkout({ isSpell: 'true', pin_head_order_sn: '8' })()
  expect(showModal).toHaveBeenCalledTimes(questions)
  expect(orders()).toEqual([])
})
