import type { Id } from '@/utils/wire'

/** The kinds of equities that have goods, by their `equity_type`. */
export const equityTypes = { cardGoods: 2, memberPrices: 4, giftBags: 5, healthGoods: 10 } as const

/** Goods that belong to an equity of the health card; which fields are filled differs by equity. Prices in yuan. */
export interface EquityGoods {
  goods_id: Id
  sku_id?: Id
  name?: string
  goods_name?: string
  goods_image?: string
  goods_image_url?: string
  goods_price?: Id
  member_price_1?: Id

  /** of a gift bag */
  pack_sku_id?: Id
  pack_name?: string
  pack_image?: string
  pack_price?: Id

  /** 2: the health card helps to pay */
  vip_state?: Id
  /** of goods that the health card helps to pay: the price, and what card holders pay */
  goods_marketprice?: Id
  goods_promotion_price?: Id
}

export const nameOf = ({ name, pack_name, goods_name }: EquityGoods) => name || pack_name || goods_name || '无'
