import { fen2yuan, formatAmount } from '@/utils/money'
import type { CycleInfo, GoodsInfo, PeriodChoice } from './goods'
import type { Purchase } from './limits'

/* Which of its many prices goods have. Amounts are in yuan and show without trailing zeros. */

const shown = (amount: string | number | undefined) => (Number(amount) ? formatAmount(amount) : '0.00')

export const hasMemberPrice = ({ member_price }: GoodsInfo) => Number(member_price) > 0

/** Goods that are bought against the service credit of a health card: its holder pays less than the list price. */
export const takesCredit = ({ vip_state }: GoodsInfo) => Number(vip_state) === 2

/** What this user pays as a member; nothing when the ordinary price holds. */
export function memberAmount(info: GoodsInfo) {
  if (!Number(info.is_member_price)) return undefined
  if (takesCredit(info)) return info.goods_price
  return hasMemberPrice(info) ? info.member_price : undefined
}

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
  const { activity_type, newcomer_info, pre_info } = info
  if (Number(activity_type) === 2) return { amount: shown((newcomer_info as { price?: string } | undefined)?.price) }
  if (period?.periodActive)
    return period.periodType === 1
      ? { amount: shown(info.goods_price) }
      : { amount: shown(periodAmount(info, period.preCycleNum)), each: true }
  if (group) return { amount: fen2yuan(group.price) }
  if (flash) return { amount: fen2yuan(flash.seckill_price) }
  if (Number(activity_type) === 1)
    return { amount: shown((pre_info as { book_price?: string } | undefined)?.book_price) }
  return { amount: shown(plainAmount(info)) }
}
