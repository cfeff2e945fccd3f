import type { LocalCartLine, LocalPromotion, TimeDiscount } from '@/store/types'
import type { Id } from '@/utils/wire'
import { doFixed, fenText, kvMultiply } from '@/utils/money'
import { rateText, timeDiscountOf } from './offers'

/** A discount in words: `8.5折 限2件`. Members pay their own price and see only the limit. */
export function discountText(discount: LocalPromotion, isMemberPrice: boolean) {
  const { timeDiscount_type, timeDiscount_value, timeDiscount_limitCountByOrder: limit } = discount
  const gives = timeDiscount_type === 0 ? `${rateText(timeDiscount_value)}折` : `${fenText(timeDiscount_value)}元`
  return (isMemberPrice ? '' : gives) + (limit ? ` 限${limit}件` : '')
}

/** A price as cards show it: without zeros at the end, "–" when it is missing. */
export const priceText = (yuan: Id | undefined) => doFixed(yuan, 2, 'round', true)

/** The discount's own stock is used up. */
export const isUsedUp = ({ timeDiscount_limitCountByStock, timeDiscount_remainCountByStock = 0 }: LocalPromotion) =>
  Boolean(timeDiscount_limitCountByStock) && timeDiscount_remainCountByStock <= 0

/** Price of one piece of goods that are on offer, in yuan. */
export function offeredPrice(item: LocalCartLine): Id {
  const { price, marketing_price } = item
  const discount = timeDiscountOf(item)
  if (!discount || isUsedUp(discount) || price === undefined) return price
  if (discount.timeDiscount_type !== 0) return fenText(marketing_price)
  const rate = kvMultiply(discount.timeDiscount_value, 0.001)
  return marketing_price || doFixed(kvMultiply(price, rate), 2, 'ceil')
}

/** What members pay for the pieces that the time discount does not cover. */
export const memberPriceBeyondDiscount = (item: LocalCartLine): Id | undefined =>
  (timeDiscountOf(item) && item.only_vip_price) || item.vip_price

/** What members compare their price with: the one without its own time discount, else what all others pay. */
export function besideMemberPrice(item: LocalCartLine): Id {
  const { price, vip_price, only_vip_price } = item
  return timeDiscountOf(item) && Number(only_vip_price) > Number(vip_price) ? only_vip_price! : price
}

/** Price of one piece in the cart: the discounted one only when all pieces get it. */
export const cartPrice = ({ price, num }: LocalCartLine, discounted?: TimeDiscount): Id =>
  discounted && discounted.timeDiscountNumber >= num ? discounted.price : price
