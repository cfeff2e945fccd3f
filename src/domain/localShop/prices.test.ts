/*
 * Checks the prices of goods with and without a time discount: for everybody, for members and in
 * the cart. `goods` builds a line at 12.50 yuan whose discount is a rate of 850 unless a test
 * overrides it.
 */
import { expect, it } from 'vitest'
import type { LocalCartLine, LocalPromotion } from '@/store/types'
import { besideMemberPrice, cartPrice, discountText, offeredPrice } from './prices'

/**
 * The discount comes second, behind a promotion of type 1, so it has to be found by type. With
 * `undefined` the line has no promotions at all.
 */
const goods = (promotion: Partial<LocalPromotion> | undefined, more: Partial<LocalCartLine> = {}): LocalCartLine => ({
  id: 1,
  sku_id: 1,
  num: 0,
  price: '12.50',
  promotion: promotion && [{ type: 1 }, { type: 2, timeDiscount_type: 0, timeDiscount_value: 850, ...promotion }],
  ...more,
})

// 12.50 × 0.85 is 10.625, rounded up to 10.63. In the last row a stock limit without a remaining
// count means that 0 are left.
it.each<[string, LocalCartLine, string]>([
  ['without a discount', goods(undefined), '12.50'],
  ['at a rate, rounded up', goods({}), '10.63'],
  ['at a rate that the shop has worked out', goods({}, { marketing_price: '10.60' }), '10.60'],
  ['at a fixed price in fen', goods({ timeDiscount_type: 1 }, { marketing_price: 990 }), '9.90'],
  ['with the discount used up', goods({ timeDiscount_limitCountByStock: 5 }), '12.50'],
])('prices goods %s', (_, item, price) => {
  expect(offeredPrice(item)).toBe(price)
})

// 11.00 is shown beside the member price only when it is higher, as with 9.35, and only while
// there is a discount.
it('never shows members their own price twice', () => {
  const prices = { vip_price: '11.00', only_vip_price: '11.00' }
  expect(besideMemberPrice(goods({}, prices))).toBe('12.50')
  expect(besideMemberPrice(goods({}, { ...prices, vip_price: '9.35' }))).toBe('11.00')
  expect(besideMemberPrice(goods(undefined, { ...prices, vip_price: '9.35' }))).toBe('12.50')
})

it('tells what a discount gives', () => {
  const [, discount] = goods({ timeDiscount_limitCountByOrder: 2 }).promotion!
  expect(discountText(discount!, false)).toBe('8.5折 限2件')
  expect(discountText(discount!, true)).toBe(' 限2件')
  expect(discountText({ type: 2, timeDiscount_type: 1, timeDiscount_value: 990 }, false)).toBe('9.90元')
})

// With 3 pieces in the line, a discount for 2 leaves the full price.
it('gives the discounted price in the cart when it covers all pieces', () => {
  const line = goods({}, { num: 3 })
  const discounted = (timeDiscountNumber: number) => ({
    data: line,
    timeDiscountNumber,
    price: 10.6,
    originPrice: 12.5,
  })
  expect([discounted(2), discounted(3), undefined].map(entry => cartPrice(line, entry))).toEqual([
    '12.50',
    10.6,
    '12.50',
  ])
})
