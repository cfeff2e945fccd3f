import { expect, it } from 'vitest'
import { recommendedCard } from './recommendedGoods'

const prices = { new_people_price: 990, goods_promotion_price: 1990, pre_sale_price: 2990, market_price: 3990 }

it('shows no price of what has none, and no member price beside that of a promotion', () => {
  expect(recommendedCard({ data_type: 3, pet_tips_id: 5003 }, true).market_price).toBeUndefined()
  const presale = recommendedCard({ ...prices, goods_promotion_type: 11, member_price_1: 900 }, false)
  expect(presale).toMatchObject({ market_price: 1990, mark: '预售', priceName: '预售价', member_price_1: undefined })
})
