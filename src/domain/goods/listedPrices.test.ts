/*
 * Checks what one user pays, in two units: `priceNow` answers with a number in fen, `ownPrice`
 * with a text in yuan. In both tables the fields of a row override shared default goods.
 */
import { expect, it } from 'vitest'
import type { GoodsItem } from './listedGoods'
import { ownPrice, priceNow } from './listedPrices'

// The first amount above 0 wins, in the order new user's price, promotion, presale, market price.
// Type 7 skips its promotion price, so 7900 gives way to 9900.
it.each<[string, GoodsItem, boolean, number]>([
  ['nothing special', {}, true, 9900],
  ['a promotion', { goods_promotion_type: 2, goods_promotion_price: 7900 }, false, 7900],
  ['a promotion without a price of its own', { goods_promotion_type: 7, goods_promotion_price: 7900 }, false, 9900],
  ['a presale beside it', { goods_promotion_type: 7, pre_sale_price: 5000 }, false, 5000],
  [
    'a promotion, to a new user',
    { goods_promotion_type: 2, goods_promotion_price: 7900, new_people_price: 100 },
    true,
    100,
  ],
  [
    'a promotion beside a presale',
    { goods_promotion_type: 11, goods_promotion_price: 7900, pre_sale_price: 5000 },
    false,
    7900,
  ],
  ['the price of new users, to others', { new_people_price: 100 }, false, 9900],
])('prices goods with %s', (_, goods, isNewPerson, price) => {
  expect(priceNow({ market_price: 9900, ...goods }, isNewPerson)).toBe(price)
})

// With `vip_state` 2, `goods_marketprice` is the general price and `goods_price` that of card
// holders; `is_member_price` picks between 82.00 and 59.00.
it.each<[string, GoodsItem, string]>([
  ['somebody without a health card', { vip_state: 2, is_member_price: 0 }, '82.00'],
  ['a card holder', { vip_state: 2, is_member_price: 1 }, '59.00'],
  ['everybody, without such a credit', { vip_state: 0, is_member_price: 0 }, '59.00'],
  ['a member, with a price for members', { member_price: '55.00', is_member_price: 1 }, '55.00'],
])('asks %s for the price that their order has', (_, goods, price) => {
  expect(ownPrice({ goods_price: '59.00', goods_marketprice: '82.00', member_price: '0.00', ...goods })).toBe(price)
})
