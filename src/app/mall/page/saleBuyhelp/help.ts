import type { GoodsInfo, HelpGoodsInfo } from '@/components/goods/goodsChose/goods'
import type { Id } from '@/store/types'

/* How a request for help to buy stands, for those who made it and for their friends. */

export interface HelpRequest extends HelpGoodsInfo {
  /** 1: the visitor has helped already */
  is_help?: Id
  /** who asks, by their number in the mall */
  power_member_id?: Id
  power_member_img?: string
  /** how many people have got the goods */
  order_nums?: Id
}
type Stocked = Pick<GoodsInfo, 'goods_storage' | 'goods_state'>

const is = (value: Id | undefined, wanted: number) => Number(value) === wanted
export const isCampaignOn = ({ ma_status }: HelpRequest) => is(ma_status, 1)
const isWaiting = ({ power_status = 0 }: HelpRequest) => is(power_status, 0)

/** Whether a friend can still help. */
export const canHelp = (help: HelpRequest, { goods_storage }: Stocked) =>
  isCampaignOn(help) && isWaiting(help) && !is(help.is_help, 1) && Number(goods_storage) > 0

/** Whether those who ask can still invite friends. */
export const canInvite = (help: HelpRequest, secondsLeft: number) =>
  isCampaignOn(help) && isWaiting(help) && secondsLeft > 0

/** How many friends still have to help. */
export const missingFriends = ({ need_help_num }: HelpRequest) => Math.max(0, Number(need_help_num) || 0)

/** What a friend reads who has nothing to do. */
export function friendText({ power_status, is_help }: HelpRequest) {
  if (is(power_status, 1) || is(power_status, 2)) return '我已解锁购买资格，你也快来参加吧~'
  return is(is_help, 1) ? '感恩助力，这件补贴低价商品快去看看吧~' : ''
}

/** What has become of the request, for those who made it. */
export function resultText(help: HelpRequest) {
  if (is(help.power_status, 1) || is(help.power_status, 2)) return '助力成功，点商品去下单吧'
  return is(help.power_status, 3) || is(help.ma_status, 2) ? '这次没有凑齐好友，再发起一次吧' : ''
}

/** Why there is no countdown any more. */
export function endText(help: HelpRequest, { goods_state }: Stocked, secondsLeft: number, now = Date.now()) {
  if (is(help.ma_status, 2)) return '活动已结束'
  if (!is(goods_state, 1)) return '商品已失效'
  if (secondsLeft > 0) return ''
  return now / 1000 > Number(help.ma_end_date) ? '活动已结束' : '商品已失效'
}

export function stockText({ goods_storage }: Stocked) {
  const left = Number(goods_storage)
  return left > 10 ? '库存充足' : left > 0 ? `仅剩${left}件` : '商品售罄'
}

const BANDS = [0, 60, 120, 180, 240, 9_999_999]

/** Width of the stock bar in percent: it falls with the stock, and a little as the campaign goes on. */
export function stockWidth({ goods_storage }: Stocked, help: HelpRequest, now = Date.now() / 1000) {
  const stock = Math.min(Number(goods_storage) || 0, BANDS.at(-1)!)
  if (stock <= 0) return 0
  const [start, end] = [Number(help.ma_start_date), Number(help.ma_end_date)]
  const elapsed = now < end ? (now - start) / (end - start) : 1
  const band = BANDS.findLastIndex(threshold => threshold < stock)
  const [from, to] = [BANDS[band]!, BANDS[band + 1]!]
  return band * 20 * (1 - 0.3 * elapsed) + 5 + ((stock - from) / (to - from)) * 15
}
