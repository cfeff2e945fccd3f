/*
 * Prepares goods for the cart and words their promotions. offerTags yields short labels and
 * offerTexts labelled sentences; both go through paysOwnPrice, so a member's own price changes the
 * wording in the two places alike.
 */
import { newCartLine } from '@/domain/localShop/cartLines'
import { knownOffers, offersOf, rateText, timeDiscountOf } from '@/domain/localShop/offers'
import type { LocalCartLine } from '@/store/types'
import { fenText } from '@/utils/money'

type Goods = LocalCartLine & { is_self_lifting?: boolean }

/** Goods as the cart takes them. */
export const cartLineOf = (goods: LocalCartLine): LocalCartLine => ({
  ...newCartLine(goods),
  category_type: timeDiscountOf(goods) ? 1 : 0,
})

/**
 * A missing vip_price becomes NaN, which is not above 0, so the goods then count as having no own
 * price.
 */
const paysOwnPrice = ({ vip_price }: Goods, isVip: boolean) => isVip && Number(vip_price) > 0

/** The promotions of the goods in short words. */
export function offerTags(goods: Goods, isVip: boolean) {
  // Keyed by promotion type. Type 1 with reach 30 and reduce 5 reads "30减5".
  const kinds: Record<number, (reach: unknown, reduce: unknown) => string> = {
    1: (reach, reduce) => `${reach}减${reduce}`,
    2: () => (paysOwnPrice(goods, isVip) ? '限时优惠' : '限时折扣'),
    3: () => '满减运费',
  }
  // A type without an entry in `kinds` gives an empty array, which flatMap drops.
  const tags = knownOffers(goods.promotion).flatMap(
    ({ type, reach_money, reduce_money }) => kinds[type]?.(reach_money, reduce_money) ?? [],
  )
  return goods.is_self_lifting ? [...tags, '到店自提'] : tags
}

/** The promotions of the goods in whole sentences. */
export function offerTexts(goods: Goods, isVip: boolean) {
  const { reduction, delivery } = offersOf({ promotion: goods.promotion })
  const discount = timeDiscountOf(goods)
  const reduced = discount?.timeDiscount_type
    ? `${fenText(discount.timeDiscount_value)}元起`
    : `${rateText(discount?.timeDiscount_value)}折起`
  const special = paysOwnPrice(goods, isVip) ? `活动期间享受优惠价${goods.vip_price}元` : reduced
  // Rows whose text is empty or undefined are filtered out, so goods without promotions give an
  // empty list.
  return [
    { label: '减', text: reduction && `部分商品：${reduction}` },
    { label: '折', text: discount ? special : '' },
    { label: '减', text: delivery && `配送费满减：${delivery}` },
  ].filter(({ text }) => text)
}
