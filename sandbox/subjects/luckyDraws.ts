/*
 * Runs prize wheels on which a user draws for free, for points or after sharing. What is left to a
 * user is not stored but counted by chancesOf from two tables, the draws and the shares, and the
 * routes for information, drawing and sharing all go by that count. A draw checks the chances,
 * takes the points, picks the prize from a fixed sequence, is recorded and then hands out a coupon
 * at once; a thing waits for an address.
 */
import { type Call, newId, now, subject, table, time } from '../core'
import { changePoints } from '../data/points'
import { grantStoreCoupon } from '../data/storeCoupons'
import type { User } from '../data/users'
import { findVoucher } from '../data/vouchers'
import { grantVoucher } from '../shop/vouchers'

/* Wheels of prizes. */

const [VOUCHER, STORE_COUPON, THING, NOTHING, OTHER] = [1, 2, 3, 4, 5]

interface Prize {
  id: number
  prize_name: string
  prize_type: number
  prize_image_url: string
  /** the voucher that it is */
  voucher?: number
}
/**
 * The place in this list fixes both the id, counted from 501, and what the numbers in `order`
 * point to, so moving a row changes who wins what.
 */
const prizes = (
  [
    ['猫抓板', THING, 'toy-cat'],
    ['15元商品券', VOUCHER, 'coupon', 905],
    ['谢谢参与', NOTHING, 'paw'],
    ['洗护到店券', STORE_COUPON, 'bath'],
    ['爱心币好礼', OTHER, 'love'],
    ['宠物雨衣', THING, 'leash'],
    ['谢谢参与', NOTHING, 'paw'],
    ['8元商品券', VOUCHER, 'coupon', 904],
  ] as [string, number, string, number?][]
).map(([prize_name, prize_type, picture, voucher], index): Prize => {
  return { id: 501 + index, prize_name, prize_type, prize_image_url: `/sandbox-picture/icon/${picture}.png`, voucher }
})
/** The order in which a user wins the prizes, without chance, so that tests can rely on it. */
const order = [0, 2, 1, 3, 4, 6, 5, 7]

interface Activity {
  id: number
  /**
   * Draws earned by sharing are not counted against this.
   */
  max_number: number
  /** 1 for the whole activity, 2 each day */
  number_type: 1 | 2
  /** points for each draw */
  integral_pay: number
  ended?: true
}
const activities: Activity[] = [
  { id: 1, max_number: 3, number_type: 2, integral_pay: 0 },
  { id: 2, max_number: 5, number_type: 2, integral_pay: 100 },
  { id: 3, max_number: 1, number_type: 1, integral_pay: 0, ended: true },
]
const POINTS_LOTTERY = 2

/**
 * The day is kept as text in the form of today(), since limits compare it for equality. The
 * address stays empty until the winner of a thing sends one.
 */
interface Draw {
  id: number
  userId: string
  activity: number
  prize: Prize
  day: string
  address: string
  /** paid for by a share */
  extra: boolean
}
const draws = table<Draw>('luckyDraws', () => [])
/**
 * One row for each extra draw that was earned, not for each time a user shares.
 */
const shares = table<{ userId: string; activity: number; day: string }>('luckyDrawShares', () => [])

/**
 * Follows the sandbox clock, so moving that clock to another day renews the daily draws.
 */
const today = () => time(now()).format('YYYY-MM-DD')

const findActivity = ({ number, refuse }: Call) => {
  const found = activities.find(({ id }) => id === number('activity_id'))
  if (!found) throw refuse('活动不存在')
  return found
}

/**
 * In activity 1, three draws bring `number` to 0 and can_share to 1. After sharing, can_share is 0
 * and share_number 1. The extra draw uses that up, and the state becomes 1.
 */
function chancesOf({ id, max_number, number_type, integral_pay, ended }: Activity, user?: User) {
  // Without a user nothing matches, so a guest sees the full number of draws.
  const isMine = (entry: { userId: string; activity: number }) => entry.userId === user?.userId && entry.activity === id
  // With number_type 1 draws of earlier days count as well; otherwise only those of today.
  const own = draws.filter(draw => isMine(draw) && (number_type === 1 || draw.day === today()))
  const shared = shares.filter(share => isMine(share) && share.day === today()).length
  const number = Math.max(0, max_number - own.filter(({ extra }) => !extra).length)
  const share_number = Math.max(0, shared - own.filter(({ extra }) => extra).length)
  // Sharing helps once a day, only when the free draws are used up, and never where draws cost
  // points.
  const can_share = !number && !shared && !integral_pay && !ended ? 1 : 0
  // Stays 0 as long as there is something to do, be it only sharing. An ended activity reports 2
  // whatever is left.
  const openState = number || share_number || can_share ? 0 : 1
  return {
    can_share,
    max_number,
    number_type,
    number,
    share_number,
    state: ended ? 2 : openState,
    integral: integral_pay ? 1 : 0,
    integral_pay,
  }
}

/**
 * `coupon_id` is empty for a prize that is no voucher, and only one prize type gets a link.
 */
const shown = ({ id, prize, address }: Draw) => ({
  lucky_draw_recode_id: id,
  prize_type: prize.prize_type,
  winning_image_url: `/sandbox-picture/banner/${prize.prize_name}-恭喜中奖-lottery@690x260.png`,
  coupon_id: prize.voucher ?? '',
  link_url: prize.prize_type === OTHER ? '/app/center/public-welfare/index' : '',
  address,
})

export default subject({
  'GET /activity-api/luckyDraw/activityInfo': call => {
    const { id, integral_pay } = findActivity(call)
    return {
      id,
      background_img: '/sandbox-picture/ground/lottery@750x1200.png',
      prizes,
      default_color: '#fff6e0',
      select_color: '#ffc94d',
      lucky_draw_button_image: '',
      lucky_button_gray_img: '',
      share_button_image: '',
      number_run_out_image: '',
      activity_end_image: '',
      service_code_url: '/sandbox-picture/code/service.png',
      share_button_title: '来Tavro抽好礼，猫抓板免费拿',
      share_image_url: '/sandbox-picture/card/幸运抽好礼-lottery.png',
      share_button_jump: `/app/activity/lottery/index?activity_id=${id}`,
      activity_rule: [
        integral_pay ? `1. 每次抽奖消耗${integral_pay}积分。` : '1. 每天可以免费抽奖，分享给好友可再抽一次。',
        '2. 优惠券在抽中后立即到账，有效期15天。',
        '3. 实物奖品请在中奖后填写收货地址，活动结束后7个工作日内发货。',
      ].join('↵'),
    }
  },
  'GET /activity-api/luckyDraw/info': call => {
    // Without an id the lottery for points is meant, and its id is added so that the caller learns
    // which one it got.
    if (call.text('activity_id')) return chancesOf(findActivity(call), call.user)
    const current = activities.find(({ id }) => id === POINTS_LOTTERY)!
    return { ...chancesOf(current, call.user), activity_id: current.id }
  },

  'POST /activity-api/luckyDraw/start': call => {
    const { me, refuse } = call
    const activity = findActivity(call)
    const { number, share_number, state } = chancesOf(activity, me)
    if (state === 2) return refuse('活动已结束')
    if (!number && !share_number) return refuse('抽奖次数已用完')
    // The last of the checks, because it already takes the points: a draw refused above costs
    // nothing.
    if (activity.integral_pay && !changePoints(me, -activity.integral_pay, '幸运抽奖')) return refuse('积分不足')
    // Counts the draws of the user in all activities and must run before the new one is stored.
    // The first draw takes order[0], the scratching board; the second order[1] = 2, which is no
    // prize; the third order[2] = 1, voucher 905. The ninth begins again.
    const earlier = draws.filter(({ userId }) => userId === me.userId).length
    const prize = prizes[order[earlier % order.length]!]!
    // `extra` is set only when no ordinary draw is left, so the draw from sharing is used last.
    const draw = {
      id: newId(),
      userId: me.userId,
      activity: activity.id,
      prize,
      day: today(),
      address: '',
      extra: !number,
    }
    // Put in front, so that the record lists the newest first.
    draws.unshift(draw)
    if (prize.voucher) grantVoucher(findVoucher(prize.voucher)!, me)
    if (prize.prize_type === STORE_COUPON) grantStoreCoupon(me, '洗护到店券')
    // `id` is that of the prize on the wheel; the draw itself is named by lucky_draw_recode_id,
    // which the address route expects.
    return { ...shown(draw), id: prize.id, prize_time: draw.day }
  },
  'POST /activity-api/luckyDraw/share': call => {
    const { id } = findActivity(call)
    // A share that earns nothing gets the same answer as one that does.
    if (chancesOf(findActivity(call), call.me).can_share)
      shares.push({ userId: call.me.userId, activity: id, day: today() })
    return null
  },
  'GET /activity-api/luckyDraw/record': ({ me, number, page }) =>
    page(
      draws.filter(
        ({ userId, activity, prize }) =>
          userId === me.userId && activity === number('activity_id') && prize.prize_type !== NOTHING,
      ),
      100,
    ).rows.map(shown),
  'POST /activity-api/luckyDraw/address': ({ me, text, number, refuse }) => {
    const draw = draws.find(({ id, userId }) => id === number('lucky_draw_recode_id') && userId === me.userId)
    // An unknown draw, one of another user and a prize that is not a thing all end here.
    if (draw?.prize.prize_type !== THING) return refuse('中奖记录不存在')
    // An address can be given once; a filled one is the sign that this was done.
    if (draw.address) return refuse('您已提交过收货地址')
    if (!text('address') || !text('mobile') || !text('receiver')) return refuse('请选择收货地址')
    draw.address = `${text('address')} ${text('receiver')} ${text('mobile')}`
    return null
  },
})
