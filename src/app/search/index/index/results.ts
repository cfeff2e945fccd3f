import type { GoodsItem } from '@/hooks/goods'

type Id = string | number

/** Goods that a search has found. Prices in fen. */
export interface GoodsResult extends GoodsItem {
  pre_sale_price?: Id
  new_people_price?: Id
}

/** A promotion that has no price of its own. */
const WITHOUT_PRICE = 7

/** What the user pays at the moment, in fen. */
export function priceNow(
  { goods_promotion_type, goods_promotion_price, pre_sale_price, new_people_price, market_price }: GoodsResult,
  isNewPerson: boolean,
) {
  const promotion = Number(goods_promotion_type)
  const hasPromotion = promotion > 0 && promotion !== WITHOUT_PRICE
  const prices = [isNewPerson && new_people_price, hasPromotion && goods_promotion_price, pre_sale_price]
  return Number(prices.find(price => Number(price) > 0) || market_price) || 0
}

/** Results as the goods cards read them, which know only one price. */
export const withPrice = (results: GoodsResult[], isNewPerson: boolean): GoodsItem[] =>
  results.map(result => ({ ...result, market_price: priceNow(result, isNewPerson), goods_promotion_type: 0 }))
