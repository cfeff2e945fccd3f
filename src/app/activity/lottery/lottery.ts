import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { push } from '@/utils/router'
import { askForPair } from '@/utils/services/endpoint'

/* Wheels of prizes, and what is won with them. */

const quiet = { hideError: true }

export interface LotteryPrize {
  id: Id
  prize_name?: string
  prize_image_url?: string
}

export interface LotteryActivity {
  id: Id
  background_img?: string
  /** as they stand on the wheel, clockwise */
  prizes?: LotteryPrize[] | null
  default_color?: string
  select_color?: string
  /** of the button in the middle: to draw, without a draw left, to share */
  lucky_draw_button_image?: string
  lucky_button_gray_img?: string
  share_button_image?: string
  /** lie over the wheel once the draws are used up or the activity is over */
  number_run_out_image?: string
  activity_end_image?: string
  /** code of the customer service */
  service_code_url?: string
  share_button_title?: string
  share_image_url?: string
  share_button_jump?: string
  activity_rule?: string
}

/** How often the user can draw. */
export interface DrawChances {
  /** a share would bring one more draw */
  can_share?: number
  max_number?: number
  /** 1: `max_number` counts for the whole activity, else for each day */
  number_type?: number
  number?: number
  /** draws that shares have brought */
  share_number?: number
  /** 0 running, 1 no draws left, 2 over */
  state?: number
  /** not 0: each draw costs `integral_pay` points */
  integral?: number
  integral_pay?: number
  /** the current lottery for points, where none was named */
  activity_id?: Id
}

export const VOUCHER = 1
export const STORE_COUPON = 2
export const THING = 3
export const NOTHING = 4
export const OTHER = 5

export interface Winning {
  /** a record has its number here when it has no `lucky_draw_recode_id`; a fresh result the prize */
  id?: Id
  lucky_draw_recode_id?: Id
  prize_type: number
  winning_image_url?: string
  /** template of a voucher */
  coupon_id?: Id
  link_url?: string
  /** where a thing goes, once that is known */
  address?: string
}

export const recordId = ({ lucky_draw_recode_id, id }: Winning) => lucky_draw_recode_id ?? id

export const getActivity = askForPair<Reply<LotteryActivity | null>>('local', 'get', $api.getActivityInfo, quiet)
export const getChances = askForPair<Reply<DrawChances | null>>('local', 'get', $api.getLuckyDrawInfo)
export const getWinnings = askForPair<Reply<Winning[] | null>>('local', 'get', $api.getLuckyDrawRecord, quiet)
export const tellShare = askForPair<Reply>('local', 'post', $api.luckyDrawShare, quiet)
export const startDraw = askForPair<Reply<Winning | null>>('local', 'post', $api.luckyDrawStart, quiet)
export const sendAddress = askForPair<Reply>('local', 'post', $api.luckyDrawAddress, quiet)

const GREETING = 'Tavro送福利，幸运抽不停'

/** The line under the wheel. */
export function tipOf(chances: DrawChances) {
  const { state, integral, integral_pay, number_type, max_number, number, can_share, share_number } = chances
  /** the number of draws counts for the whole activity, else for each day */
  const isTotal = number_type === 1
  if (state) return GREETING
  if (integral) {
    const limit = max_number && `每人${isTotal ? '总' : '每天'}抽奖次数${max_number}次`
    return [limit, integral_pay && `每次消耗${integral_pay}积分`].filter(Boolean).join('，') || GREETING
  }
  if (number) return isTotal ? `你还有${number}次抽奖机会` : `每天可以抽${max_number ?? '–'}次，今天还能抽${number}次`
  if (can_share) return '将活动分享给好友，你还可以再抽一次'
  return share_number ? '你现在还可以再抽一次' : GREETING
}

/** What the winner of a prize has to know. */
export function winningText(prizeType: number) {
  const inRecords = '也可在中奖记录中查看。'
  if (prizeType === VOUCHER || prizeType === STORE_COUPON)
    return `你抽中的优惠券，已发放到 “我的-${prizeType === VOUCHER ? '商品' : '到店'}券” 中，请及时前往使用。${inRecords}`
  if (prizeType === THING) return `请尽快填写收货地址，活动结束后7个工作日内将为您发货。${inRecords}`
  return prizeType === OTHER ? `您的奖品已发放，请尽快前往领取。${inRecords}` : ''
}

/** What `openPrize` does, as its button says it; empty when a prize leads nowhere. */
export function prizeAction({ prize_type, address, link_url }: Winning) {
  switch (prize_type) {
    case VOUCHER:
      return '去使用'
    case STORE_COUPON:
      return '查看优惠券'
    case THING:
      return address ? '已填写收货地址' : '填写收货地址'
    case OTHER:
      return link_url ? '去领取' : ''
  }
  return ''
}

/** Opens what belongs to a prize. */
export function openPrize(winning: Winning, { id: activity_id, service_code_url: qrcode }: LotteryActivity) {
  const { prize_type, coupon_id, address, link_url } = winning
  switch (prize_type) {
    case VOUCHER:
      return push({ path: '/app/mall/page/searchReasult', query: { keyword: '', voucher_t_id: coupon_id } })
    case STORE_COUPON:
      return push('/app/coupon/index?type=coupon')
    case THING:
      return push({
        path: '/app/activity/lottery/address',
        query: { lucky_draw_recode_id: recordId(winning), address_id: address ? 1 : 0, activity_id, qrcode },
      })
    case OTHER:
      return link_url && push(link_url)
  }
}
