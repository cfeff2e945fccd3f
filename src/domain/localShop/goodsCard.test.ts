/*
 * Checks the cards that cart and order lines turn into, above all how one line splits when a
 * discount covers only some of its pieces.
 */
import { expect, it } from 'vitest'
import { cartCards, orderCard, partPrice } from './goodsCard'

const discount = { type: 2, timeDiscount_type: 0, timeDiscount_value: 850, timeDiscount_limitCountByOrder: 2 }
const line = { id: 1, sku_id: 11, num: 5, price: '20.00', marketing_price: '17.00', promotion: [discount] }
/**
 * Keyed by the line's id: 2 of the 5 pieces get the discount, which leaves 3 at the full price.
 */
const set = { 1: { data: line, timeDiscountNumber: 2, price: '17.00', originPrice: '20.00' } }

it('shows a line that a discount covers in part as two', () => {
  const cards = cartCards([line], set, false)
  expect(cards.map(({ count, price, struck, note }) => [count, price, struck, note])).toEqual([
    [3, '20.00', undefined, undefined],
    [2, '17.00', '20.00', '8.5折 限2件'],
  ])
  const members = (only_vip_price: string) =>
    cartCards([{ ...line, vip_price: '16.00', only_vip_price }], set, true).map(card => [card.count, card.price])
  expect(members('18.00')).toEqual([
    [3, '18.00'],
    [2, '16.00'],
  ])
  // Both parts would cost members 16.00, so the line stays one card of 5.
  expect(members('16.00'), 'a discount that gives members nothing').toEqual([[5, '16.00']])
})

it('shows what an order line has cost', () => {
  const bought = { productId: 1, productCount: 2, productPrice: 20, productActualPrice: 17 }
  // The price actually paid counts only with a promotion id; with 0 the list price shows and
  // nothing is struck.
  expect(orderCard({ ...bought, promotionId: 3 })).toMatchObject({ price: 17, struck: 20 })
  expect(orderCard({ ...bought, promotionId: 0 })).toMatchObject({ price: 20, struck: undefined })
  expect(orderCard({ ...bought, productPrice: 0 }).price).toBeUndefined()
})

// Type 1 takes a percentage, 2000 fen * 80 / 100 = 16.00 yuan; type 2 is itself the price in fen.
it.each([
  [{ discount_type: 1, market_price: 2000, discount_value: 80 }, '16.00'],
  [{ discount_type: 2, discount_value: 1599 }, '15.99'],
  [{}, '0.00'],
])('prices a part %o', (part, price) => expect(partPrice(part)).toBe(price))
