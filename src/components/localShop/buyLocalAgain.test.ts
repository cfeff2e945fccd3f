import { beforeEach, expect, it, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { useLocalMallStore } from '@/store'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { push } from '@/utils/router'
import { buyLocalAgain } from './buyLocalAgain'

vi.mock('@/utils/router', async original => ({ ...(await original<object>()), push: vi.fn() }))

const order = {
  shopId: 'F1',
  productList: [
    { productId: 7, productCount: 2 },
    { productId: 8, productCount: 1 },
    { productId: 7, productCount: 3 },
  ],
}
let services: ReturnType<typeof fakeServices>
beforeEach(() => {
  localStorage.clear()
  vi.clearAllMocks()
  feedback.modals.length = 0
  services = fakeServices({ [$api.getShopsDetails]: { code: 200, data: [{ activity_state: 1 }] } })
  restart()
})

it('hands all pieces of an order to the shop, also those that stand on two lines', async () => {
  services.answers[$api.getGoodsDetails] = { code: 200, data: [{ id: '7' }, { id: '8' }] }
  expect(await buyLocalAgain(order)).toBe(true)
  expect(services.asked($api.getGoodsDetails)).toEqual([{ channel_id: 1, finance_code: 'F1', product_id: '7,8' }])
  expect(useLocalMallStore().buyAgainProductInfo).toEqual({
    shopId: 'F1',
    cart: [
      { id: '7', num: 5 },
      { id: '8', num: 1 },
    ],
  })
  expect(push).toHaveBeenCalledWith({ path: '/app/local/shops/index', query: { finance_code: 'F1' } })
})

it.each([
  ['vouchers', { is_virtual: 1 }, {}],
  ['goods of a shop for groups', {}, { [$api.getShopsDetails]: { code: 200, data: [{ activity_state: 2 }] } }],
  ['goods that are gone', {}, { [$api.getGoodsDetails]: { code: 200, data: [] } }],
])('says that %s cannot be bought again', async (_, more, answers) => {
  Object.assign(services.answers, answers)
  const answer = buyLocalAgain({ ...order, ...more })
  await vi.waitUntil(() => feedback.modals.length)
  expect(feedback.modals[0]!.content).toBe('加购失败，商品已不能购买')
  feedback.modals[0]!.answer('confirm')
  expect(await answer).toBe(false)
  expect(push).not.toHaveBeenCalled()
})

it('leaves the cart as it is when the shop cannot be asked', async () => {
  services.answers[$api.getShopsDetails] = offline
  expect(await buyLocalAgain(order)).toBe(false)
  expect([useLocalMallStore().buyAgainProductInfo, feedback.modals.length]).toEqual([{}, 0])
})
