import { readTime } from '@/utils/timer'
import type { GoodsDetailAnswer, HelpGoodsInfo, PeriodChoice } from './types'

/* What follows from the mall's answer for an SKU. */

/** Periods begin with a single purchase, and with the fewest deliveries that are offered. */
export function periodOf({ goods_info: { cycle_info } }: GoodsDetailAnswer): PeriodChoice {
  const preCycleNum = cycle_info?.three_price ? 3 : cycle_info?.six_price ? 6 : 12
  return { periodActive: !!cycle_info, periodType: 1, cycle_num: 1, preCycleNum }
}

/** A help-to-buy activity is on. */
export function helpRuns({ help_goods_info: help }: GoodsDetailAnswer) {
  const { ma_start_date = 0, ma_end_date = 0 } = (help ?? {}) as HelpGoodsInfo
  const now = Date.now() / 1000
  return ma_start_date <= now && now < ma_end_date
}

/** Whether an offer holds already, by the server's clock. Until then its goods are bought like any others. */
export const hasBegun = (now: string, begin: string) => !(readTime(now) < readTime(begin))

/** The stock that can be delivered is the one that counts. */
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
