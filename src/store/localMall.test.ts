import { beforeEach, expect, it } from 'vitest'
import { useLocalMallStore } from '.'
import { restart } from './fakeServices'
import { getTimeDiscountNumber } from './localMall'
import type { LocalCartLine, LocalPromotion } from './types'

const discount = { type: 2, timeDiscount_type: 0, timeDiscount_endDate: '2999-01-01 00:00:00' }
const line = (id: number, more: Partial<LocalCartLine> = {}): LocalCartLine => ({
  id,
  sku_id: id,
  num: 2,
  price: 10,
  marketing_price: 8,
  promotion: [discount],
  ...more,
})

beforeEach(() => {
  localStorage.clear()
  restart()
})

it.each<[string, Partial<LocalPromotion>, number]>([
  ['all', {}, 5],
  ['none once it has ended', { timeDiscount_endDate: '2020-01-01 00:00:00' }, 0],
  ['what its stock holds', { timeDiscount_limitCountByStock: 9, timeDiscount_remainCountByStock: 3 }, 3],
  ['no more than an order may', { timeDiscount_limitCountByOrder: 2, timeDiscount_remainCountByStock: 1 }, 2],
])('a discount covers %s', (_, rules, covered) => {
  expect(getTimeDiscountNumber({ ...discount, ...rules }, 5)).toBe(covered)
})

it("gives the discounts to the newest lines on sale, up to the shop's limit", () => {
  const store = useLocalMallStore()
  store.SET_SHOPS_DETAILS({ finance_code: 'F1', promotion: [{ type: 2, timeDiscount_maxSkuCountByOrder: 2 }] })
  const fixed = { promotion: [{ ...discount, timeDiscount_type: 1 }], marketing_price: 850 }
  store.SET_SHOPPING_CART([line(1), line(2), line(3, fixed), line(4, { isInvalid: 0 })])
  expect(store.shopsDetails.timeDiscountSet).toMatchObject({ 2: { price: 8 }, 3: { price: '8.50', originPrice: 10 } })
  expect(Object.keys(store.shopsDetails.timeDiscountSet)).toEqual(['2', '3'])
})

it('keeps one cart for each shop until its order is placed', () => {
  const store = useLocalMallStore()
  for (const finance_code of ['F1', 'F2', 'F1']) {
    store.CLEAR_SHOPS_DETAILS()
    store.SET_SHOPS_DETAILS({ finance_code })
    store.SET_SHOPPING_CART([line(1)])
  }
  store.SET_SHOPS_DETAILS({ shoppingCart: [] })
  expect(store.shopsList.map(shop => [shop.finance_code, shop.shoppingCart.length])).toEqual([
    ['F1', 1],
    ['F2', 1],
  ])
  store.CLEAR_SHOP_LIST()
  expect(store.shopsList.map(shop => shop.finance_code)).toEqual(['F2'])
})

it('takes only what was ordered out of a cart, also while another shop is open', () => {
  const store = useLocalMallStore()
  const open = (finance_code: string) => {
    store.CLEAR_SHOPS_DETAILS()
    store.SET_SHOPS_DETAILS({ finance_code })
    store.restoreCart()
  }
  open('F1')
  store.SET_SHOPPING_CART([line(1, { num: 3 }), line(2), line(3)])
  open('F2')
  store.SET_SHOPPING_CART([line(1)])
  store.removeOrdered('F1', [line(1), line(2)])
  expect(store.shopsDetails.shoppingCartNum).toBe(2)
  open('F1')
  expect(store.shopsDetails.shoppingCart.map(({ id, num }) => [id, num])).toEqual([
    [1, 1],
    [3, 2],
  ])
  store.removeOrdered('F1', [line(3)])
  expect(store.shopsDetails).toMatchObject({ shoppingCartNum: 1, shoppingCartPrice: 10 })
})
