import { beforeEach, expect, it, vi } from 'vitest'
import { canBeSettled, faultOf, overLimitNotice } from '@/domain/localShop/cartLines'
import { feedback } from '@/platform/feedback'
import { useLocalMallStore } from '@/store'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import type { LocalCartLine, LocalPromotion } from '@/store/types'
import { $api } from '@/utils/api'
import { addToCart, lineOf, takeFromCart } from './cart'
import { openShop } from './openShop'
import { refreshCart } from './refresh'

const listed: LocalCartLine = { id: 1, sku_id: 11, num: 0, stock: 1, isInvalid: 1, price: '9.90' }
const stock = (left: number) => ({ code: 200, data: [{ finance_code: 'F1', stock_info: { 11: left } }] })

let services: ReturnType<typeof fakeServices>
beforeEach(() => {
  localStorage.clear()
  services = fakeServices()
  restart()
  openShop({ finance_code: 'F1' })
})
async function add(item: LocalCartLine, times: number) {
  for (let time = 0; time < times; time++) await addToCart(item, item.price)
  return lineOf(item)?.num
}

it('asks for the stock when a second piece is wanted, and keeps to it', async () => {
  services.answers[$api.getGoodsStock] = stock(3)
  await add(listed, 1)
  expect(services.asked($api.getGoodsStock)).toEqual([])
  expect(await add(listed, 4)).toBe(3)
  expect(services.asked($api.getGoodsStock)).toHaveLength(1)
  expect(feedback.toast?.text).toBe('库存不足')

  for (let time = 0; time < 3; time++) takeFromCart(listed, 9.9)
  expect(useLocalMallStore().shopsDetails.shoppingCart).toEqual([])
})

it.each([
  [50, 10],
  [5, 5],
])('sells %i prescribed pieces in stock up to %i', async (left, sold) => {
  services.answers[$api.getGoodsStock] = stock(left)
  expect(await add({ ...listed, is_prescribed_drug: true }, 12)).toBe(sold)
  expect(feedback.toast?.text).toBe('处方商品限购10件')
})

it('tells that the stock is unknown, in place of a second piece', async () => {
  services.answers[$api.getGoodsStock] = offline
  expect(await add(listed, 2)).toBe(1)
  expect(feedback.toast?.text).toBe('没有查到库存，请稍后再试')
})

it('puts an answer on the stock into no other shop', async () => {
  await add(listed, 1)
  services.answers[$api.getGoodsStock] = () => {
    openShop({ finance_code: 'F2' })
    return stock(9)
  }
  await add(listed, 1)
  expect(useLocalMallStore().shopsDetails.shoppingCart).toEqual([])
  openShop({ finance_code: 'F1' })
  expect(lineOf(listed)?.num).toBe(1)
})

it.each<[Partial<LocalPromotion>, number, string | undefined]>([
  [
    { timeDiscount_limitCountByStock: 5, timeDiscount_remainCountByStock: 3, timeDiscount_limitCountByOrder: 5 },
    4,
    '库存',
  ],
  [
    { timeDiscount_limitCountByStock: 5, timeDiscount_remainCountByStock: 5, timeDiscount_limitCountByOrder: 2 },
    3,
    '限购2件',
  ],
  [{ timeDiscount_limitCountByOrder: 2 }, 3, '限购2件'],
  [{ timeDiscount_limitCountByStock: 5, timeDiscount_remainCountByStock: 0 }, 1, undefined],
  [{}, 1, undefined],
])('says once when a discount %o covers no more', (rules, quantity, text) => {
  const discount = { type: 2, timeDiscount_value: 850, timeDiscount_endDate: '2999-01-01 00:00:00', ...rules }
  const told = [1, 2, 3, 4, 5, 6].filter(number => overLimitNotice({ ...listed, promotion: [discount] }, number))
  expect(told).toEqual(text ? [quantity] : [])
  if (text) expect(overLimitNotice({ ...listed, promotion: [discount] }, quantity)).toContain(text)
  expect(
    overLimitNotice({ ...listed, promotion: [{ ...discount, timeDiscount_endDate: '2020-01-01' }] }, quantity),
  ).toBe(undefined)
})

it('brings the cart up to date when it is opened, as far as the services answer', async () => {
  const { SET_SHOPPING_CART, shopsDetails } = useLocalMallStore()
  const line = (id: number) => ({ ...listed, id, sku_id: id * 11, num: 3, stock: 3 })
  SET_SHOPPING_CART([line(1), line(2), line(3)])
  services.answers[$api.getGoodsDetails] = { code: 200, data: [{ id: '1', price: '8.80', promotion: [] }] }
  services.answers[$api.getGoodsStock] = stock(2)
  services.answers[$api.getGoodsUpdownstatus] = { code: 200, data: [{ finance_code: 'F1', state_info: { 2: 0 } }] }
  await refreshCart()
  expect(shopsDetails.shoppingCart.map(item => [item.price, canBeSettled(item) ? '' : faultOf(item)])).toEqual([
    ['8.80', '已售罄'],
    ['9.90', '已下架'],
    ['9.90', ''],
  ])

  // what was left in the shop costs what it costs today
  services.answers[$api.getGoodsDetails] = { code: 200, data: [{ id: '1', price: '7.70', promotion: [] }] }
  openShop({ finance_code: 'F1' })
  await vi.waitFor(() => expect(lineOf(listed)?.price).toBe('7.70'))

  Object.assign(services.answers, { [$api.getGoodsDetails]: offline, [$api.getGoodsStock]: offline })
  const before = JSON.stringify(shopsDetails.shoppingCart)
  await refreshCart()
  expect(JSON.stringify(shopsDetails.shoppingCart)).toBe(before)
})
