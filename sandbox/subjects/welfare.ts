/*
 * Builds the lists of benefits for a health card and for a member level, and lets users claim the
 * coupons in them. Reading and claiming meet in `isClaimed` and `claim`: card coupons are claimed
 * with the card's `order_sn`, level coupons for the user alone. Most coupons then also go to
 * `grantStoreCoupon`. The level is worked out from the health value at each request, so a changed
 * value shows at once in the next answer.
 */
import { subject } from '../core'
import { homeDoctorSigns, receivePackCoupon, signOfCard } from '../data/homeDoctor'
import { activeCardsOf, type CardOrder, levelOf } from '../data/cards'
import { insurancePolicies } from '../data/insurance'
import { goodsOrders } from '../data/orders'
import { grantStoreCoupon } from '../data/storeCoupons'
import { type User, users } from '../data/users'
import { findVoucher, isOver, type VoucherKind } from '../data/vouchers'
import {
  cardCoupons,
  claim,
  counterDiscounts,
  type GrantedCoupon,
  isClaimed,
  levelCoupons,
  monthlyCoupons,
} from '../data/welfare'
import { yuan } from '../shop/records'
import { hasClaimed } from '../shop/vouchers'

/* What comes with a health card or a member level, and how it is claimed. */

const entry = (type: number, name: string, state: number, equity_copy: string, picture: string, more: object = {}) => ({
  type,
  name,
  state,
  equity_copy,
  equity_receive_icon: `/sandbox-picture/icon/${picture}.png`,
  url: '',
  ...more,
})

/** `status`: 1 can be claimed, 2 claimed */
const couponsOf = (user: User, coupons: GrantedCoupon[], card?: string) =>
  coupons.map(coupon => ({
    coupon_id: coupon.id,
    coupon_name: coupon.name,
    status: isClaimed(user, coupon, card) ? 2 : 1,
    voucher_days: coupon.days,
    voucher_start_date_text: '',
    voucher_end_date_text: '',
    equity_id: 1,
  }))
/** 0 something can be claimed, 1 nothing left to claim */
const stateOf = (coupons: { status: number }[]) => (coupons.some(({ status }) => status === 1) ? 0 : 1)

function cardWelfare(user: User, card: CardOrder) {
  // Passes the same `order_sn` that `equity-receive` claims with; with another key, claimed
  // coupons would show as open again.
  const list = (coupons: GrantedCoupon[]) => couponsOf(user, coupons, card.order_sn)
  const [once, monthly] = [list(cardCoupons), list(monthlyCoupons)]
  // Discounts count from 0: status 1 becomes 0, can be claimed, and 2 becomes 1, claimed.
  // `stateOf` looks for a 1 and would read them the wrong way round, so their entry has its own
  // test below.
  const discounts = list(counterDiscounts).map(coupon => ({ ...coupon, status: coupon.status - 1 }))
  // The gift is linked to the card by the order's `because`. An order whose state is 0 does not
  // count, and the gift stays open.
  const tookBag = goodsOrders.some(order => order.because === card.order_sn && order.state)
  // A sign with status 1 counts as not yet activated, just like no sign at all.
  const isActivated = homeDoctorSigns.some(sign => sign.order_sn === card.order_sn && sign.sign_status !== 1)
  const policy = insurancePolicies.find(policy => policy.card === card.order_sn)
  // The `url` of the insurance entry has two uses: the policy number once there is one, before
  // that an address that carries the card's `order_sn`.
  const insurance = policy?.insurance_policy_number ?? `outmini://insurer|pages/insure/index?card=${card.order_sn}`
  return [
    entry(4, '开卡礼包', tookBag ? 1 : 0, '四选一，0元带回家', 'gift'),
    entry(5, '到店礼券', stateOf(once), '洗护、体检、挂号都能用', 'coupon', { coupon_list: once }),
    entry(11, '月月返券', stateOf(monthly), '每月1号更新', 'hb', { coupon_list: monthly }),
    entry(7, '门店折扣', discounts.some(({ status }) => !status) ? 0 : 1, '收银时自动抵扣', 'shop', {
      coupon_list: discounts,
    }),
    entry(10, '宠物医保', policy?.insurance_policy_state ?? 0, '看病最高报销八成', 'insurance', { url: insurance }),
    entry(6, '家庭医生', isActivated ? 1 : 0, '7×12小时在线答疑', 'medical'),
    entry(12, '健康服务金', 1, '买处方粮抵一成', 'money', { url: String(card.id) }),
  ]
}

/** 1 can be claimed, 2 claimed, 4 over, 5 none left */
function voucherState(kind: VoucherKind, user: User) {
  // As in the mall, a claimed kind stays 2 even when it is over or used up, but none left is 5
  // here, not 3.
  if (hasClaimed(kind, user)) return 2
  if (isOver(kind)) return 4
  return kind.left > 0 ? 1 : 5
}

function levelWelfare(user: User) {
  if (levelOf(user.healthValue).level_id < 1) return []
  // All four ids must be known kinds. `stateOf` only looks for status 1, so 2, 4, 5, 2 gives 1,
  // nothing left to claim, and a single 1 among them gives 0.
  const store_vouchers = [906, 905, 909, 901].map(findVoucher).map(kind => ({
    coupon_id: kind!.id,
    coupon_name: kind!.title,
    status: voucherState(kind!, user),
    voucher_days: kind!.days,
    voucher_t_price: yuan(kind!.price),
    voucher_t_limit: yuan(kind!.limit),
    applicable_scope: kind!.classId ? 2 : 1,
  }))
  // No card is passed, as these belong to the member. One claimed coupon closes the whole entry,
  // since `getcoupon` grants no second one.
  const coupon_list = couponsOf(user, levelCoupons)
  return [
    entry(1, '升级礼券', stateOf(store_vouchers), '', 'coupon', { store_vouchers }),
    entry(2, '门店升级券', coupon_list.some(({ status }) => status === 2) ? 1 : 0, '', 'store', { coupon_list }),
    entry(3, '积分兑好礼', 0, '', 'points'),
  ]
}

export default subject({
  // Both lists stand beside the data.
  'GET /customer-api/vip/card/welfare_list': ({ me, text, answer }) => {
    // Without a matching active card only the paid list is empty; the level's list still comes.
    const card = activeCardsOf(me).find(({ order_sn }) => order_sn === text('order_sn'))
    return answer(null, { paid_data: card ? cardWelfare(me, card) : [], free_data: levelWelfare(me) })
  },

  'POST /order-api/card/equity-receive': ({ me, text, number, refuse }) => {
    // A `sign_id` other than zero means a coupon of the home doctor's pack. That path ends here
    // and needs neither `order_sn` nor `type`.
    if (number('sign_id')) {
      const refusal = receivePackCoupon(me, number('sign_id'), number('id'))
      return refusal ? refuse(refusal) : null
    }
    const card = activeCardsOf(me).find(({ order_sn }) => order_sn === text('order_sn'))
    if (!card) return refuse('健康卡已失效')
    const isDiscount = number('type') === 8
    // The id is looked up only in the lists that the type selects, so a discount has to be asked
    // for with type 8.
    const granted = isDiscount ? counterDiscounts : [...cardCoupons, ...monthlyCoupons]
    const coupon = granted.find(({ id }) => id === number('id'))
    if (!coupon) return refuse('优惠券不存在')
    if (isClaimed(me, coupon, card.order_sn)) return refuse('您已领取过该优惠券')
    claim(me, coupon, card.order_sn)
    // A discount is only marked as claimed. Other coupons also become a store coupon that carries
    // the card's `order_sn`.
    if (!isDiscount) grantStoreCoupon(me, coupon.name, { ...coupon, card: card.order_sn })
    return null
  },

  'POST /customer-api/member/equity/getcoupon': ({ me, number, refuse }) => {
    const coupon = levelCoupons.find(({ id }) => id === number('coupon_id'))
    // A member below level 1 gets the same refusal as for an unknown id.
    if (!coupon || levelOf(me.healthValue).level_id < 1) return refuse('优惠券不存在')
    // Tests all level coupons, not just the one asked for: having claimed one bars the others.
    if (levelCoupons.some(other => isClaimed(me, other))) return refuse('每次升级只能领一张')
    claim(me, coupon)
    grantStoreCoupon(me, coupon.name, coupon)
    return null
  },

  'GET /order-api/card/query-sign-id': ({ me, text, answer, refuse }) => {
    const card = activeCardsOf(me).find(({ order_sn }) => order_sn === text('order_sn'))
    return card ? answer(null, { sign_id: signOfCard(me, card.order_sn).sign_id }) : refuse('健康卡已失效')
  },

  /** Sets a member's health value, and with it the level. */
  'POST /sandbox/health-value': ({ text, number, json }) => {
    // The mobile must belong to one of `users`, or the next line throws.
    const user = users.find(({ userMobile }) => userMobile === text('mobile', '13800000001'))!
    // Only the value is stored; `levelOf` derives the level from it wherever it is needed.
    user.healthValue = number('value')
    return json({ level: levelOf(user.healthValue).level_id })
  },
})
