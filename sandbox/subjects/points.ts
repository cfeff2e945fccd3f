/*
 * Runs a shop where points are exchanged for goods, and shows the balance and its entries. An
 * exchange asks refusalOf first, then takes the points, adjusts stock, hands over what needs no
 * parcel and puts the order at the head of the shared pointsOrders. That list is also the source
 * for the limit per user and for redemption codes. Orders of type 1 go from state 20 over 30 to
 * 40, by shipping and then confirming receipt; others start at 21 or 40.
 */
import { type Call, pageOf, readTime, subject, time, timeText } from '../core'
import { addresses } from '../data/addresses'
import { levelOf } from '../data/cards'
import { changeCoins } from '../data/loveCoins'
import { changePoints, pointsEntries, pointsOf } from '../data/points'
import {
  type PointsGoods,
  pointsGoods,
  type PointsOrder,
  pointsOrder,
  pointsOrders,
  stateTexts,
} from '../data/pointsMall'
import { grantStoreCoupon } from '../data/storeCoupons'
import type { User } from '../data/users'

const EXPIRED = 0
const TOO_EARLY = 1
const OPEN = 2
const SOLD_OUT = 3

function goodsState({ start_time, end_time, storage }: PointsGoods) {
  // Times are compared as text, so the goods' times need the same layout as timeText. A missing
  // start or end sets no bound, and the dates are judged before the stock.
  if (end_time && String(end_time) < timeText()) return EXPIRED
  if (start_time && String(start_time) > timeText()) return TOO_EARLY
  return storage > 0 ? OPEN : SOLD_OUT
}
/**
 * The limit applies only if the flag is set and at least one level is listed.
 */
const isForLevel = ({ limit_mgrade, user_level_ids }: PointsGoods, user: User) =>
  !limit_mgrade || !user_level_ids?.length || user_level_ids.includes(levelOf(user.healthValue).level_id)
/**
 * One order counts as one piece, recognised by the first entry in its goods.
 */
const takenBy = ({ id }: PointsGoods, user: User) =>
  pointsOrders.filter(({ userId, goods }) => userId === user.userId && goods?.[0]?.product_id === id).length

/** Why a user cannot exchange points for goods; undefined if they can. */
function refusalOf(item: PointsGoods, user: User) {
  // The first reason found is the one shown. With a limit of 2 and two earlier orders, a third is
  // refused; falling off the end means yes.
  const state = goodsState(item)
  if (state !== OPEN) return { [EXPIRED]: '商品已过期', [TOO_EARLY]: '活动即将开始', [SOLD_OUT]: '商品库存不足' }[state]
  if (pointsOf(user) < item.points) return '积分不足'
  if (!isForLevel(item, user)) return '您的会员等级暂不能兑换该商品'
  if (item.is_limit && item.limit_num && takenBy(item, user) >= item.limit_num) return '已达到每人兑换上限'
}

/** Gives the user what they exchanged; what is redeemed in a hospital returns its code for the order. */
function handOver(item: PointsGoods, user: User): Partial<PointsOrder> {
  // Coins take precedence over the type, so goods of type 2 with coins get no code. firstState
  // draws the same line and completes such orders at once.
  if (item.coins) changeCoins(user, item.coins, '积分兑换')
  else if (item.type === 3) grantStoreCoupon(user, item.name!, { amount: String(Math.trunc(Number(item.price))) })
  else if (item.type === 2) {
    // The code grows with the number of orders: none gives 66080000, three give 66080411. It is
    // worked out before the new order joins the list.
    const code = String(66080000 + pointsOrders.length * 137)
    return { verify: { code, end_date: time().add(90, 'day').format('YYYY-MM-DD') } }
  }
  return {}
}

/** The state of a new order: to be sent, to be redeemed in a hospital, or completed at once. */
function firstState({ type, coins }: PointsGoods) {
  // Type 1 has to be sent (20), type 2 without coins waits to be redeemed (21), and anything else
  // is complete (40).
  if (type === 1) return 20
  return type === 2 && !coins ? 21 : 40
}

function ownOrder({ me, text, refuse }: Call) {
  const order = pointsOrders.find(({ userId, order_sn }) => userId === me.userId && order_sn === text('order_sn'))
  if (!order) throw refuse('订单不存在')
  return order
}

function trackOf({ state, add_time }: PointsOrder) {
  // Step times are counted from the order's creation, not from the moment of shipping: an order
  // placed on the 1st at 08:00 shows as sent on the 2nd at 20:00.
  const after = (hours: number) => timeText(time(readTime(add_time!)).add(hours, 'hour'))
  const steps = [
    { status: '商家已发货', time: after(36) },
    { status: '包裹已从分拨中心发出', time: after(45) },
    { status: '包裹已到达望川营业部，正在安排派送', time: after(60) },
    { status: '已签收，感谢使用', time: after(66) },
  ]
  // The signing step appears only once receipt is confirmed. Reversing puts the latest step on
  // top.
  return steps.slice(0, state === 40 ? 4 : 3).reverse()
}

/**
 * Blank text has to become undefined for the defaults of the price range to apply; Number('') is 0
 * and would set the upper bound to zero points.
 */
const number = (text: string) => (text ? Number(text) : undefined)

export default subject({
  // The balance stands beside the data.
  'GET /customer-api/user/get-member-integral': ({ me, answer }) => answer([], { integral: pointsOf(me) }),

  'GET /mall/integral/list': ({ me, number: field, answer, page }) => {
    const entries = pointsEntries(me, field('integral_type', 1) === 1)
    const { rows, total } = page(entries)
    const balance = pointsOf(me)
    // At most 1200 points are shown as expiring: a balance of 800 gives 800, one of 5000 gives
    // 1200. The date is the end of the current half-year.
    return answer(null, {
      integral_total: balance,
      integral_expired_total: Math.min(balance, 1200),
      integral_expired_date: `${time().format(time().month() < 6 ? 'YYYY-06-30' : 'YYYY-12-31')} 23:59:59`,
      integral_list: rows.map(({ title, amount, at }) => ({
        integral_name: title,
        integral_date: at,
        integral_count: Math.abs(amount),
      })),
      integral_list_count: total,
    })
  },

  'GET /mall/integral-store/goods': ({ user, text, number: field, page }) => {
    const [from = 0, to = Infinity] = [number(text('points_start')), number(text('points_end'))]
    // With `show_type` 1 only goods that the user could exchange now remain, so a visitor who is
    // not signed in gets none.
    const found = pointsGoods.filter(
      item =>
        item.points >= from &&
        item.points <= to &&
        (!text('keyword') || item.name!.includes(text('keyword'))) &&
        (field('good_type') !== 5 || item.good_type === 5) &&
        (field('commend') !== 1 || item.commend) &&
        (field('show_type') !== 1 || (user && !refusalOf(item, user))),
    )
    // 1 sorts by rising points and 2 by falling; anything else multiplies by 0, and the stable
    // sort then keeps the goods' own order.
    const order = { 1: 1, 2: -1 }[field('sort')] ?? 0
    found.sort((a, b) => (a.points - b.points) * order)
    return page(found).rows
  },

  'GET /mall/integral-store/goods/detail': ({ user, number: field, answer, refuse }) => {
    const item = pointsGoods.find(({ id }) => id === field('id'))
    if (!item) return refuse('商品不存在')
    // 0 only when a signed-in user has too few points; visitors get 1.
    const integral_state = user && pointsOf(user) < item.points ? 0 : 1
    return answer(item, { extra: { goods_state: goodsState(item), integral_state } })
  },

  'POST /mall/integral-store/orders': ({ me, number: field, refuse }) => {
    const item = pointsGoods.find(({ id }) => id === field('goods_id'))
    if (!item) return refuse('商品不存在')
    const refusal = refusalOf(item, me)
    if (refusal) return refuse(refusal)
    const chosen = addresses.find(
      ({ userId, address_id }) => userId === me.userId && Number(address_id) === field('address_id'),
    )
    if (item.type === 1 && !chosen) return refuse('请选择收货地址')
    // Every refusal lies above this line, so a refused exchange costs neither points nor stock.
    changePoints(me, -item.points, `兑换${item.name}`)
    item.storage--
    item.sale_num++
    const address = chosen && {
      name: chosen.true_name,
      mobile: chosen.mob_phone,
      area_info: chosen.area_info,
      address: `${chosen.map_address}${chosen.house_info}`,
    }
    // handOver runs while the arguments are built, before the order is added, and its result may
    // put the redemption code into the order.
    const order = pointsOrder(me.userId, item, firstState(item), { address, ...handOver(item, me) })
    pointsOrders.unshift(order)
    return { order_sn: order.order_sn }
  },

  'GET /mall/integral-store/orders': ({ me, number: field, answer }) => {
    const own = pointsOrders.filter(({ userId, type }) => userId === me.userId && type === field('type', 1))
    const size = field('page_size', 10)
    const { rows, total } = pageOf(own, { index: field('page_index', 1), size })
    // Total is the number of pages here, not of orders: 23 orders at 10 a page give 3.
    return answer(rows, { total: Math.ceil(total / size) })
  },
  'GET /mall/integral-store/order/detail': call => {
    // The code is taken out of the order and sent beside it, as an empty object if there is none.
    const { verify, ...order } = ownOrder(call)
    return call.answer(order, { verify_code: verify ?? {} })
  },
  'GET /mall/integral-store/order/delivery-details': call => {
    const order = ownOrder(call)
    if (order.type !== 1 || ![30, 40].includes(order.state!)) return call.refuse('暂无物流信息')
    return call.answer(null, {
      express_name: '望川速运',
      shipping_code: `WC${order.order_sn.slice(-9)}`,
      result: { list: trackOf(order) },
    })
  },
  'POST /mall/integral-store/order/confirm-receipt': call => {
    const order = ownOrder(call)
    if (order.state !== 30) return call.refuse('订单状态已变化，请刷新后再试')
    Object.assign(order, { state: 40, state_text: stateTexts[40] })
    return null
  },

  /** The store sends an `order`. */
  'POST /sandbox/ship-points-order': ({ text, json }) => {
    const order = pointsOrders.find(({ order_sn }) => order_sn === text('order'))
    // An unknown order has no state and so ends here too, with the same 404.
    if (order?.state !== 20) return json({ message: 'nothing to send' }, 404)
    Object.assign(order, { state: 30, state_text: stateTexts[30] })
    return json({ state: order.state })
  },
})
