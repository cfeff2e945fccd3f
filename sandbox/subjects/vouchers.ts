/*
 * Serves the vouchers of the mall: the state of voucher kinds on a page, the wallet of a user, and
 * three ways to claim. Claims all go through `claimVoucher`, and `cardState` then reports them by
 * way of `hasClaimed`. The greeting for new users also keeps its own table, so that it is shown
 * once to each user.
 */
import { pageOf, subject, table, time } from '../core'
import type { User } from '../data/users'
import {
  findVoucher,
  isOver,
  stateOf,
  type Voucher,
  voucherKinds,
  type VoucherKind,
  vouchersOf,
} from '../data/vouchers'
import { isNewcomer } from '../shop/prices'
import { yuan } from '../shop/records'
import { claimVoucher, hasClaimed } from '../shop/vouchers'

/** Ids as the app writes them: separated by commas, blanks or bars. */
const listed = (text: string) =>
  text
    .split(/[^\d]+/)
    .filter(Boolean)
    .map(findVoucher)
    .filter(kind => kind !== undefined)

const newcomerKinds = () => voucherKinds.filter(({ newcomer }) => newcomer)

/** 1 can be claimed, 2 claimed, 3 none left, 4 over */
function cardState(kind: VoucherKind, user?: User) {
  // The order matters: a kind that the user has claimed stays 2 even when it is over or none are
  // left. The newcomer list uses the result as an index, turning 1, 2, 3, 4 into 0, 1, 2, 3, so a
  // further state needs an entry there too.
  if (hasClaimed(kind, user)) return 2
  if (isOver(kind)) return 4
  return kind.left > 0 ? 1 : 3
}

/**
 * Vouchers keep their times in seconds, `time` is given milliseconds.
 */
const day = (seconds: number) => time(seconds * 1000).format('YYYY.MM.DD')
function inWallet(voucher: Voucher) {
  // The kind of a voucher in a wallet must still be found, or reading its fields throws.
  const kind = findVoucher(voucher.kind)!
  return {
    voucher_id: voucher.id,
    voucher_t_id: kind.id,
    voucher_t_type: kind.classId ? 2 : 1,
    voucher_title: kind.title,
    voucher_price: yuan(kind.price),
    voucher_limit: yuan(kind.limit),
    voucher_start_date_text: day(voucher.from),
    voucher_end_date_text: day(voucher.until),
    voucher_desc_text: [
      `满${kind.limit / 100}元可用，${kind.classId ? '限指定商品' : '全场商品可用，特价商品除外'}`,
      '每笔订单限用一张，不与其他优惠券叠加',
    ],
  }
}

/** Users who have got the vouchers for new users on the home page. */
const greeted = table<{ userId: string }>('greetedWithVouchers')

export default subject({
  'mall voucher/getMicroPageList': ({ text, user }) =>
    listed(text('template_id')).map(kind => ({
      id: kind.id,
      price: kind.price / 100,
      limit: kind.limit / 100,
      state: cardState(kind, user),
      invalid_msg: '',
      is_limit_good: kind.classId ? 1 : 0,
    })),

  'mall member_voucher/voucher_freeex': ({ me, text, refuse }) => {
    // An unknown `tid` is not caught here but handed on as undefined. `claimVoucher` answers with
    // the reason for a refusal, or with something falsy when the claim went through.
    const refusal = claimVoucher(findVoucher(text('tid')), me)
    return refusal ? refuse(refusal) : 1
  },

  'mall member_voucher/voucher_list': ({ me, number, answer }) => {
    const own = vouchersOf(me).filter(voucher => stateOf(voucher) === number('voucher_state', 1))
    const size = number('page', 10)
    // `filter` has made a new array, so reversing it in place leaves the stored vouchers in their
    // order.
    const { rows, total, more } = pageOf(own.reverse(), { index: number('curpage', 1), size })
    const wallet = { voucher_list: rows.map(inWallet), voucher_count: total }
    // The last page may be partly filled: 21 vouchers at 10 a page make 3 pages.
    return answer(wallet, { hasmore: more, page_total: Math.ceil(total / size) })
  },

  // A new user gets some vouchers, with one message about them.
  'mall openapi/getVoucher': ({ user }) => {
    if (!user || !isNewcomer(user) || greeted.some(({ userId }) => userId === user.userId)) return { show: 0 }
    // Noted at once, so the next call answers `show: 0`.
    greeted.push({ userId: user.userId })
    // Both ids must exist among the voucher kinds, as their fields are read below without a check.
    const gifts = [901, 904].map(id => findVoucher(id)!)
    for (const kind of gifts) claimVoucher(kind, user)
    return {
      show: 1,
      img_url: '/sandbox-picture/banner/新人见面礼-已放进你的卡包-gift@580x220.png',
      wx_path: '/pages/tabs/mall',
      voucher: gifts.map(kind => ({
        voucher_t_id: kind.id,
        voucher_t_type: kind.classId ? 2 : 1,
        voucher_t_title: kind.title,
        voucher_start_day: String(kind.days),
        voucher_t_start_date: time().unix(),
        voucher_t_end_date: time().add(kind.days, 'day').unix(),
        voucher_day_text: `${kind.days}天内有效`,
        voucher_t_price: kind.price / 100,
        voucher_t_limit: yuan(kind.limit),
      })),
    }
  },

  'GET /mall/newpeople/voucherlist': ({ user }) =>
    newcomerKinds().map(kind => ({
      voucher_t_id: kind.id,
      voucher_price: kind.price / 100,
      limit_price: kind.limit / 100,
      has_get: [0, 0, 1, 2, 3][cardState(kind, user)],
    })),

  'POST /mall/newpeople/voucherget': ({ me, text, refuse }) => {
    // The list above is served to everyone, even without a user, so being new is checked at the
    // claim.
    if (!isNewcomer(me)) return refuse('抱歉，您已不符合新人身份', 400)
    // `901,904` claims two kinds; `listed` has dropped empty parts and unknown ids.
    for (const kind of listed(text('voucher_t_ids'))) claimVoucher(kind, me)
    return null
  },
})
