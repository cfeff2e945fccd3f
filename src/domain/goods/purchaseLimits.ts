import type { GoodsInfo } from './mallGoods'
import { isMemberCard } from './memberCard'
import type { FlashSaleEntry, GroupBuyOffer } from './offers'

/** How goods are about to be bought, as far as it decides what they cost and how many there are. */
export interface Purchase {
  /** the flash sale that they are part of */
  flash?: FlashSaleEntry
  /** the group that buys them */
  group?: GroupBuyOffer
}

function ownLimit(info: GoodsInfo) {
  if (info.promotion_type === 'spike') return Number(info.upper_limit)
  return Number(Number(info.is_virtual) ? info.virtual_limit : info.goods_limit)
}

/** Pieces for each order, 0 without a limit. */
export function orderLimit(info: GoodsInfo, { flash, group }: Purchase): number {
  if (flash) return Number(flash.seckill_order_limit) || 0
  return Number(group?.leftLimitNum) || ownLimit(info) || 0
}

export const stockOf = (info: GoodsInfo, { flash }: Purchase) =>
  Number(flash ? flash.stock_surplus : info.goods_storage)

/** The most pieces that can be chosen. */
export function mostPieces(info: GoodsInfo | undefined, purchase: Purchase): number {
  if (!info || isMemberCard(info.goods_id)) return 1
  const stock = stockOf(info, purchase)
  return Math.min(stock, orderLimit(info, purchase) || ownLimit(info) || stock)
}

/** The fewest pieces that can be chosen: in some groups each user buys an exact number. */
export const fewestPieces = ({ group }: Purchase) =>
  (Number(group?.buyLimitType) === 1 && Number(group?.leftLimitNum)) || 1
