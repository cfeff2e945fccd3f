import { fenText, yuanText } from '@/utils/money'
import type { Id } from '@/utils/wire'
import { isForNewcomers, isPresale } from './activities'
import type { GoodsItem } from './listedGoods'
import { takesCredit } from './memberPrice'

/* What goods cost in lists. `prices` and `memberPrice` are about goods with a page of their own. */

/** The same field holds fen in one feed and yuan in another; only an amount in yuan has decimals. */
const fen = (amount?: Id) => (Number.isInteger(Number(amount)) ? fenText(amount) : yuanText(amount))

export function goodsPrice(item: GoodsItem, isInsurance = false): string {
  if (isInsurance) return yuanText(item.goods_marketprice)
  if (item.goods_promotion_type && item.goods_promotion_price) return fen(item.goods_promotion_price)
  // free goods may come without a price in yuan
  return item.market_price || !item.goods_price
    ? fen(item.market_price ?? item.goods_price)
    : yuanText(item.goods_price)
}

export function goodsMemberPrice(item: GoodsItem, { isYuan = false, isInsurance = false } = {}): string {
  if (isInsurance) return yuanText(item.goods_price)
  const price = item.member_price_1 || item.member_price || 0
  return isYuan ? yuanText(price) : fen(price)
}

interface Offer {
  /** yuan */
  price: Id
  mark?: string
  priceName?: string
}

type InOffer = Pick<GoodsItem, 'activity_type' | 'pre_info' | 'newcomer_info' | 'promotion_type' | 'promotion_price'>

/** The offer of the mall at which everybody buys the goods, members too. */
export function offerOf(item: InOffer): Offer | undefined {
  const { book_price } = (item.pre_info ?? {}) as { book_price?: Id }
  if (isPresale(item) && book_price) return { price: book_price, mark: '预售', priceName: '预售价' }
  const { price } = (item.newcomer_info ?? {}) as { price?: Id }
  if (isForNewcomers(item) && price) return { price, priceName: '新人价' }
  const isDiscounted = item.promotion_type === 'xianshi' || item.promotion_type === 'spike'
  return isDiscounted && item.promotion_price ? { price: item.promotion_price } : undefined
}

interface Reading {
  /** the member price is in yuan */
  isYuan?: boolean
  isInsurance?: boolean
}

/**
 * What everybody pays for an item, and what members pay: "0.00" where that is the same. With `isCovered`, the health card
 * of members pays a part of the price.
 */
export function listedPrices(item: GoodsItem, { isYuan, isInsurance }: Reading = {}) {
  const isCovered = isInsurance || takesCredit(item)
  const offer = offerOf(item)
  if (offer) return { price: yuanText(offer.price), memberPrice: '0.00', isCovered }
  return {
    price: goodsPrice(item, isCovered),
    memberPrice: goodsMemberPrice(item, { isYuan, isInsurance: isCovered }),
    isCovered,
  }
}

/** Yuan that this user pays for goods of a mall list. The health card pays a part of some services, for its holder alone. */
export function ownPrice(item: GoodsItem) {
  const { price, memberPrice } = listedPrices(item, { isYuan: true })
  return Number(memberPrice) > 0 && Number(item.is_member_price) > 0 ? memberPrice : price
}

/** A promotion that has no price of its own. */
const WITHOUT_PRICE = 7

/** What this user pays for a recommendation or a search result, in fen; 0 where no price is known. */
export function priceNow(item: GoodsItem, isNewPerson: boolean) {
  const { goods_promotion_type, goods_promotion_price, pre_sale_price, new_people_price, market_price } = item
  const promotion = Number(goods_promotion_type)
  const hasPromotion = promotion > 0 && promotion !== WITHOUT_PRICE
  const prices = [isNewPerson && new_people_price, hasPromotion && goods_promotion_price, pre_sale_price]
  return Number(prices.find(price => Number(price) > 0) || market_price) || 0
}
