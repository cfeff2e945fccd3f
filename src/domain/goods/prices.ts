import { fen2yuan, formatAmount } from '@/utils/money'
import { isForNewcomers, isPresale } from './activities'
import type { GoodsInfo } from './mallGoods'
import { takesCredit } from './memberPrice'
import type { CycleInfo, PeriodChoice } from './offers'
import type { Purchase } from './purchaseLimits'

/* Which of its many prices goods have. Amounts are in yuan and show without trailing zeros. */

/** An amount that the mall sends as "0.00" or leaves out keeps its zeros. */
export const amountText = (amount: string | number | undefined) => (Number(amount) ? formatAmount(amount) : '0.00')

/** What a user pays who is not a member. */
export function plainAmount(info: GoodsInfo) {
  if (takesCredit(info)) return info.goods_marketprice
  return info.promotion_type && info.promotion_type !== 'member' ? info.promotion_price : info.goods_price
}

const PERIOD_PRICES: Record<number, keyof CycleInfo> = { 3: 'three_price', 6: 'six_price' }
/** The price of one of so many deliveries. */
export const periodAmount = ({ cycle_info }: GoodsInfo, count: number) =>
  cycle_info?.[PERIOD_PRICES[count] ?? 'twelve_price']

interface SkuPrice {
  amount: string | number
  /** the price of each of several deliveries */
  each?: boolean
}

/** The price of an SKU in the way in which it is about to be bought. */
export function skuPrice(info: GoodsInfo, { flash, group }: Purchase, period?: PeriodChoice): SkuPrice {
  const { newcomer_info, pre_info } = info
  if (isForNewcomers(info)) return { amount: amountText((newcomer_info as { price?: string } | undefined)?.price) }
  if (period?.periodActive)
    return period.periodType === 1
      ? { amount: amountText(info.goods_price) }
      : { amount: amountText(periodAmount(info, period.preCycleNum)), each: true }
  if (group) return { amount: fen2yuan(group.price) }
  if (flash) return { amount: fen2yuan(flash.seckill_price) }
  if (isPresale(info)) return { amount: amountText((pre_info as { book_price?: string } | undefined)?.book_price) }
  return { amount: amountText(plainAmount(info)) }
}
