import { kvSub } from '@/utils/money'
import type { GoodsInfo } from './mallGoods'

/* What goods of the mall cost a member, and what a health card saves. For goods in lists see `listedPrices`. */

export const hasMemberPrice = ({ member_price }: GoodsInfo) => Number(member_price) > 0

/** Goods that are bought against the service credit of a health card: its holder pays less than the list price. */
export const takesCredit = ({ vip_state }: Pick<GoodsInfo, 'vip_state'>) => Number(vip_state) === 2

/** What this user pays as a member; nothing when the ordinary price holds. */
export function memberAmount(info: GoodsInfo) {
  if (!Number(info.is_member_price)) return undefined
  if (takesCredit(info)) return info.goods_price
  return hasMemberPrice(info) ? info.member_price : undefined
}

/** What a health card saves on these goods, or would save. */
export function cardSaving(info: GoodsInfo) {
  const discounted = info.promotion_type === 'member' && Number(info.xianshi_price) > 0
  return kvSub(discounted ? info.xianshi_price : info.goods_price, info.member_price)
}

/** What the service credit of a health card pays of the price. */
export const creditSaving = (info: GoodsInfo) => kvSub(info.goods_marketprice, info.goods_price)
