import { expect, it } from 'vitest'
import type { GoodsItem } from './listedGoods'
import { priceNow } from './listedPrices'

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
