/*
 * Checks the order that orderOf builds from one shared input, once delivered and once picked up.
 * The input mixes yuan texts for cart lines with fen for the quote and the parts, so a wrong
 * conversion shows in the amounts.
 */
import { expect, it } from 'vitest'
import { orderOf, type Quote } from './order'

/**
 * The goods cost 5800 and the delivery 500, hence a total of 6300 when delivered and 5800 when
 * picked up.
 */
const quote: Quote = {
  actualMoneyByMinUnit: 5800,
  reduceMoneyByMinUnit: 600,
  mirtActualDjMoneyByMinUnit: 500,
  mirtDjMoneyByMinUnit: 500,
  totalWeight: 900,
  promotionProduct: [{ skuId: '11', promotionId: 2, promotionType: 2, discountCount: 1, discountPrice: 1700 }],
}
/**
 * The price of a part is already fen and must come out as 1234, not multiplied again.
 */
const part = { group_sku_id: 31, group_product_id: 3, count: 2, product_type: 1, market_price: 1234 }
const common = {
  shop: { finance_code: 'S1' },
  lines: [
    { id: 1, sku_id: 11, num: 2, price: '19.99' },
    { id: 2, sku_id: 21, num: 1, price: '24.02', sku_group: [part] },
  ],
  quote,
  receiver: {
    latitude: 39,
    longitude: 116,
    receiver_address: '1号',
    receiver_name: '林',
    receiver_phone: '1',
    area: '京 京 朝',
  },
  channel_id: 1,
  expected_time: '2026-05-06 10:00:00',
  pickup_station_id: 7,
  buyer_memo: '',
  consult_order_sn: '',
  extraInfo: {},
}

it('sends whole fen, discounts and the parts of a combination', () => {
  const { order, order_products } = orderOf({ ...common, isPickup: false })
  expect(order).toMatchObject({ total: 6300, freight: 500, receiver_district: '朝', pickup_station_id: 7 })
  expect(order_products).toMatchObject([
    { price: 1999, discount_price: 1700, child_product_list: null },
    { price: 2402, child_product_list: [{ sku: '31', price: 1234, number: 2 }] },
  ])
  // toMatchObject ignores extra keys, so the absence of a discount on the second line needs its
  // own check.
  expect(order_products[1]).not.toHaveProperty('promotion_id')
})

it('adds no delivery fee to a pickup', () => {
  const { order } = orderOf({ ...common, isPickup: true })
  const expected = { total: 5800, freight: 0, order_type: 3, receiver_address: '', receiver_state: '' }
  // The station 7 from the input must be overwritten, not merely left out.
  expect(order).toMatchObject({ ...expected, pickup_station_id: null })
})
