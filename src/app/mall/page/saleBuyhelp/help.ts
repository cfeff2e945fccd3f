import type { GoodsInfo } from '@/domain/goods/mallGoods'
import type { HelpGoodsInfo } from '@/domain/goods/offers'
import type { Id } from '@/utils/wire'

/* The state of a request for help to buy, for the user who made it and for friends. */

export interface HelpRequest extends HelpGoodsInfo {
  /** 1: the user has helped already */
  is_help?: Id
  /** the mall's id of the user who made the request */
  power_member_id?: Id
  power_member_img?: string
  /** how many people have got the goods */
  order_nums?: Id
}
type Stocked = Pick<GoodsInfo, 'goods_storage' | 'goods_state'>

const isCampaignOn = ({ ma_status }: HelpRequest) => Number(ma_status) === 1
const isCampaignOver = ({ ma_status }: HelpRequest) => Number(ma_status) === 2
const isWaiting = ({ power_status = 0 }: HelpRequest) => Number(power_status) === 0
const isSuccessful = ({ power_status }: HelpRequest) => [1, 2].includes(Number(power_status))
const hasHelped = ({ is_help }: HelpRequest) => Number(is_help) === 1

/** Whether a friend can still help. */
export const canHelp = (help: HelpRequest, { goods_storage }: Stocked) =>
  isCampaignOn(help) && isWaiting(help) && !hasHelped(help) && Number(goods_storage) > 0

/** Whether the user who made the request can still invite friends. */
export const canInvite = (help: HelpRequest, secondsLeft: number) =>
  isCampaignOn(help) && isWaiting(help) && secondsLeft > 0

/** How many friends still have to help. */
export const missingFriends = ({ need_help_num }: HelpRequest) => Math.max(0, Number(need_help_num) || 0)

/** The note for a friend who can no longer help. */
export function friendText(help: HelpRequest) {
  if (isSuccessful(help)) return '我已解锁购买资格，你也快来参加吧~'
  return hasHelped(help) ? '感恩助力，这件补贴低价商品快去看看吧~' : ''
}

/** The result of the request for the user who made it; empty while friends can still help. */
export function resultText(help: HelpRequest) {
  if (Number(help.power_status) === 2) return '助力成功，您已下单'
  if (isSuccessful(help)) return '助力成功，点商品去下单吧'
  const hasFailed = Number(help.power_status) === 3 || isCampaignOver(help)
  return hasFailed ? '这次没有凑齐好友，再发起一次吧' : ''
}

/** Why the countdown has ended; empty while it runs. */
export function endText(help: HelpRequest, { goods_state }: Stocked, secondsLeft: number, now = Date.now()) {
  if (isCampaignOver(help)) return '活动已结束'
  if (Number(goods_state) !== 1) return '商品已失效'
  if (secondsLeft > 0) return ''
  return now / 1000 > Number(help.ma_end_date) ? '活动已结束' : '商品已失效'
}

export function stockText({ goods_storage }: Stocked) {
  const left = Number(goods_storage)
  if (left > 10) return '库存充足'
  return left > 0 ? `仅剩${left}件` : '商品售罄'
}

/** Pieces in stock at which the bar enters the next fifth of its width. */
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
