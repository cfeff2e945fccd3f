import type { GoodsDetailAnswer, GoodsInfo } from '@/domain/goods/mallGoods'
import type { HelpGoodsInfo, PeriodChoice } from '@/domain/goods/offers'
import { isHelpTime } from '@/domain/goods/offers'
import { periodAmount } from '@/domain/goods/prices'
import { readTime } from '@/utils/dates'

/* What the goods page works out from the mall's answer for an SKU. */

function fewestDeliveries({ cycle_info }: GoodsInfo) {
  if (cycle_info?.three_price) return 3
  return cycle_info?.six_price ? 6 : 12
}

/**
 * The deliveries to choose from. The number that the user has chosen holds while the goods offer it; else a single
 * purchase is chosen, and for several deliveries the smallest number that is offered.
 */
export function periodOf({ goods_info: info }: GoodsDetailAnswer, chosen = 1): PeriodChoice {
  const periodActive = !!info.cycle_info
  return chosen > 1 && periodAmount(info, chosen)
    ? { periodActive, periodType: 2, cycle_num: chosen, preCycleNum: chosen }
    : { periodActive, periodType: 1, cycle_num: 1, preCycleNum: fewestDeliveries(info) }
}

/** Whether a help-to-buy activity runs now. */
export const helpRuns = ({ help_goods_info }: GoodsDetailAnswer) => isHelpTime((help_goods_info ?? {}) as HelpGoodsInfo)

/** Whether an offer has begun, by the server's clock. Until then the goods are sold as usual. */
export const hasBegun = (now: string, begin: string) => !(readTime(now) < readTime(begin))

/** Replaces the stock of the goods by the stock that can be delivered to the area, where that is known. */
export const withDelivery = ({ goods_info, goods_hair_info, ...detail }: GoodsDetailAnswer): GoodsDetailAnswer => ({
  ...detail,
  goods_hair_info,
  goods_info: { ...goods_info, goods_storage: goods_hair_info?.goods_storage ?? goods_info.goods_storage },
})

/** On the shelf, in stock and delivered to the area. */
export function isSold({ goods_info, goods_hair_info }: GoodsDetailAnswer) {
  if (String(goods_info.goods_state) === '0') return false
  return goods_hair_info?.if_store_cn ? goods_hair_info.if_store_cn !== '无货' : Number(goods_info.goods_storage) > 0
}
