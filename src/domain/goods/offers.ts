import type { Id } from '@/utils/wire'

/* Ways to buy an SKU of the mall at another price than the ordinary one, as the services write them. */

/** Bought with a deposit; the rest is paid later. */
export interface PresaleInfo {
  book_price?: string
  market_price?: string
  deposit?: string
  deposit_end_date?: string
  deposit_end_date_int?: number
  rest_begin_date?: string
  rest_end_date?: string
}

/** Prices of one delivery when 3, 6 or 12 are bought; a number of deliveries without a price is not offered. */
export interface CycleInfo {
  three_price?: string
  six_price?: string
  twelve_price?: string
}

/** Goods that can be bought for several deliveries at once, and what the user chose of it. */
export interface PeriodChoice {
  /** they can */
  periodActive: boolean
  /** 1 a single purchase, 2 several deliveries */
  periodType: 1 | 2
  /** deliveries of this purchase, and those chosen last */
  cycle_num: number
  preCycleNum: number
}

/** A low price for users who find enough friends to help, with the state of the user's own request. */
export interface HelpGoodsInfo {
  /** the user's own request */
  power_id?: Id
  /** 0 or nothing waits for friends, 1 helped, 2 ordered, 3 failed */
  power_status?: Id
  power_end_time?: number
  /** "1": the activity is on */
  ma_status?: Id
  ma_start_date?: number
  ma_end_date?: number
  ma_product_sku?: Id
  ma_product_price?: string
  /** "1": the activity has a card of its own for sharing */
  ma_share_status?: Id
  ma_share_img?: string
  ma_share_title?: string
  need_help_num?: Id
  help_num?: Id
  last_man_img?: string
}

/** Whether the days of a help-to-buy activity have begun and are not over. */
export const isHelpTime = (
  { ma_start_date = 0, ma_end_date = 0 }: { ma_start_date?: Id; ma_end_date?: Id },
  now = Date.now(),
) => now >= Number(ma_start_date) * 1000 && now < Number(ma_end_date) * 1000

/** An SKU in a flash sale. */
export interface FlashSaleEntry {
  cid: Id
  sku_id: Id
  title: string
  seckill_price: number
  original_price?: number
  /** pieces for each order, 0 without a limit */
  seckill_order_limit?: Id
  begin_date: string
  end_date: string
  /** the server's time */
  now_date: string
  stock_surplus: number
}

/** What an SKU costs a group. */
export interface GroupBuyOffer {
  gid: Id
  price: number
  marketPrice: number
  /** pieces that this user may still buy, and 1: exactly so many */
  leftLimitNum?: Id
  buyLimitType?: Id
  /** people in a group */
  successNum?: Id
  nowTime: string
  beginDate: string
  endDate: string
}
