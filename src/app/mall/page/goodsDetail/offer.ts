import { isForNewcomers, isPresale } from '@/domain/goods/activities'
import type { GoodsInfo } from '@/domain/goods/mallGoods'
import { memberAmount } from '@/domain/goods/memberPrice'
import type { HelpGoodsInfo, PresaleInfo } from '@/domain/goods/offers'
import { amountText, plainAmount } from '@/domain/goods/prices'
import { fen2yuan, formatAmount, kvSub, yuanText } from '@/utils/money'
import { hasBegun } from './detail'
import type { Goods } from './useGoods'

/** The promotion that a goods page shows with its price. */
export interface Offer {
  badge: string
  /** yuan */
  amount: string | number
  caption?: string
  /** what the goods cost without it */
  other?: { caption?: string; amount: string | number }
  /** what else there is to know */
  note?: string
  countdown?: {
    text: string
    rest_time?: number
    now_time?: string
    start_time?: number | string
    end_time?: number | string
  }
  /** stands in place of a countdown */
  invitation?: string
}

const ENDS = '距离结束仅剩'
const until = (seconds: number | undefined) => ({ text: ENDS, end_time: seconds })
const during = (now_time: string, start_time: string, end_time: string) => ({
  text: hasBegun(now_time, start_time) ? ENDS : '距离开始仅剩',
  now_time,
  start_time,
  end_time,
})

function newcomerOffer({ newcomer_info, goods_marketprice }: GoodsInfo): Offer {
  const { price, end_timestamp } = (newcomer_info ?? {}) as { price?: string; end_timestamp?: number }
  return {
    badge: '新人专享',
    amount: amountText(price),
    other: { amount: formatAmount(goods_marketprice) },
    countdown: until(end_timestamp),
  }
}

function presaleOffer({ pre_info }: GoodsInfo): Offer {
  const presale = (pre_info ?? {}) as PresaleInfo
  const { book_price, market_price, rest_begin_date, rest_end_date } = presale
  return {
    badge: `付定金立减${yuanText(kvSub(market_price, book_price))}`,
    caption: '预售价',
    amount: amountText(book_price),
    countdown: until(presale.deposit_end_date_int),
    note: rest_begin_date && `付尾款时间：${rest_begin_date} - ${rest_end_date}`,
  }
}

function helpOffer(info: GoodsInfo, help: HelpGoodsInfo): Offer {
  const asks = help.power_id && (help.power_end_time ?? 0) * 1000 > Date.now()
  return {
    badge: Number(help.power_status) === 1 ? '助力成功' : `${help.need_help_num ?? 0}人助力`,
    amount: formatAmount(help.ma_product_price),
    other: { caption: '不助力', amount: formatAmount(memberAmount(info) ?? plainAmount(info)) },
    countdown: asks ? until(help.power_end_time) : undefined,
    invitation: asks ? undefined : '邀好友助力享补贴',
  }
}

/** Whether this user gets the discount for a limited time: where there is a member price, only other users do. */
export const isDiscounted = ({ promotion_type, xianshi_price, is_member_price }: GoodsInfo) =>
  promotion_type === 'xianshi' || (promotion_type === 'member' && Number(xianshi_price) > 0 && !Number(is_member_price))

function discountOffer(info: GoodsInfo): Offer {
  const { xianshi_price, xianshi_starttime, xianshi_endtime, xianshi_is_loop, xianshi_remaintime } = info
  return {
    badge: '限时折扣',
    amount: formatAmount(xianshi_price),
    countdown:
      Number(xianshi_is_loop) === 1
        ? { text: ENDS, rest_time: Number(xianshi_remaintime) }
        : { text: ENDS, start_time: xianshi_starttime, end_time: xianshi_endtime },
  }
}

type Prices = Pick<Goods, 'goodsDetails' | 'spellInfo' | 'secKillInfo' | 'activityTrue' | 'periodShop'>

/** Goods may have several promotions at once: the first one here counts. Periods have prices of their own. */
export function offerOf({ goodsDetails, spellInfo, secKillInfo, activityTrue, periodShop }: Prices): Offer | undefined {
  const info = goodsDetails!.goods_info
  const help = (goodsDetails!.help_goods_info ?? {}) as HelpGoodsInfo
  if (isForNewcomers(info)) return newcomerOffer(info)
  if (isPresale(info)) return presaleOffer(info)
  if (periodShop.periodActive) return undefined
  if (spellInfo) {
    const { price, marketPrice, successNum, nowTime, beginDate, endDate } = spellInfo
    return {
      badge: `${successNum ?? 2}人团`,
      amount: fen2yuan(price),
      other: { caption: '现价', amount: formatAmount(memberAmount(info) ?? fen2yuan(marketPrice)) },
      countdown: during(nowTime, beginDate, endDate),
    }
  }
  if (secKillInfo) {
    const { seckill_price, begin_date, now_date, end_date } = secKillInfo
    const usual = { caption: '现价', amount: formatAmount(memberAmount(info) ?? plainAmount(info)) }
    return {
      badge: '限时秒杀',
      amount: fen2yuan(seckill_price),
      other: hasBegun(now_date, begin_date) ? undefined : usual,
      countdown: during(now_date, begin_date, end_date),
    }
  }
  if (help.ma_product_sku && activityTrue && Number(help.ma_status) === 1) return helpOffer(info, help)
  return isDiscounted(info) ? discountOffer(info) : undefined
}
