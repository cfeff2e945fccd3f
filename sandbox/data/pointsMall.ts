/*
 * Holds the goods that points can buy and the orders for them. Small builders fill in the defaults
 * of goods by post, tickets, coupons and love coins, and pointsOrder turns one of these goods into
 * an order. A callback given to asTimePasses then moves orders on, by the hours since add_time or
 * by the last day of their code. The example orders look up their goods by id in pointsGoods, so
 * those ids must exist there.
 */
import type { PointsGoods as SentGoods, PointsOrder as SentOrder } from '@/utils/services/points'
import { asTimePasses, newId, readTime, table, time, timeText } from '../core/state'
import { findSku, fullName, pictureOf } from './goods'
import { LIN } from './users'

/* What members buy with their points, and what they have bought. */

export interface PointsGoods extends SentGoods {
  id: number
  points: number
  sale_num: number
  storage: number
  /**
   * 1 comes by post, 2 is a ticket or love coins, 3 is a coupon.
   */
  type: 1 | 2 | 3
  /** shown among the recommended ones */
  commend: boolean
  /** love coins that the user gets */
  coins?: number
}

/**
 * Defaults that goods() spreads before `more`, so an item can override a single rule and keep the
 * others.
 */
const rules = { is_limit: 0, limit_num: 0, limit_mgrade: 0, user_level_ids: [], start_time: '', end_time: '' }

/**
 * sale_num is derived from the id and so stays the same between runs: 7001 gives 259037 % 900 =
 * 737.
 */
function goods(id: number, points: number, more: Partial<PointsGoods>): PointsGoods {
  return {
    id,
    points,
    type: 1,
    good_type: '2',
    name: '',
    image: '',
    price: '0.00',
    sale_num: (id * 37) % 900,
    storage: 60,
    commend: false,
    body: '<p>积分兑换的礼品不支持退换，请在兑换前确认。</p>',
    ...rules,
    ...more,
  }
}

/** Goods of the mall that come by post. */
function posted(id: number, points: number, skuId: number, more: Partial<PointsGoods> = {}) {
  // The SKU must exist, since the price is read from it. That price is in fen and becomes text in
  // yuan, so 2990 turns into 29.90.
  const sku = findSku(skuId)!
  const image = pictureOf(sku)
  return goods(id, points, {
    name: fullName(sku),
    image,
    price: (sku.price / 100).toFixed(2),
    body: `<p>${sku.spu.jingle}</p><p><img src="${image}"></p><p>兑换后3个工作日内发出。</p>`,
    ...more,
  })
}

const picture = (words: string) => `/sandbox-picture/goods/${words}.png`
const ticket = (id: number, points: number, name: string, price: string, more: Partial<PointsGoods> = {}) =>
  goods(id, points, { type: 2, name, price, image: picture(`ticket-bath-Tavro-${name}`), ...more })
const coupon = (id: number, points: number, name: string, price: string, more: Partial<PointsGoods> = {}) =>
  goods(id, points, { type: 3, name, price, image: picture(`ticket-vip-Tavro-${name}`), ...more })
const coins = (id: number, points: number, count: number) =>
  goods(id, points, {
    type: 2,
    good_type: 5,
    coins: count,
    name: `${count}枚爱心币`,
    image: picture(`card-heart-Tavro-${count}枚爱心币`),
    storage: 9999,
    body: '<p>爱心币可以捐给公益活动，帮助流浪动物。</p>',
  })

export const pointsGoods = table<PointsGoods>('pointsGoods', () => [
  posted(7001, 900, 211002, { commend: true, is_limit: 1, limit_num: 2 }),
  posted(7002, 2600, 243101, { commend: true }),
  posted(7003, 1500, 242501),
  posted(7004, 480, 212201, { commend: true, good_type: '1' }),
  ticket(7005, 1800, '洗澡体验券', '99.00', { commend: true }),
  coupon(7006, 600, '驱虫20元券', '20.00'),
  coins(7007, 100, 10),
  coins(7008, 800, 80),
  posted(7009, 3200, 200201, { limit_mgrade: 1, user_level_ids: [3, 4, 5, 6] }),
  posted(7010, 700, 211901, { storage: 0 }),
  posted(7011, 26000, 220801),
  ticket(7012, 1200, '口腔检查', '39.00', { end_time: '2026-01-01 00:00:00', start_time: '2025-06-01 00:00:00' }),
  coupon(7013, 400, '挂号免费券', '20.00', { is_limit: 1, limit_num: 1 }),
  posted(7014, 5400, 241701),
])

export interface PointsOrder extends SentOrder {
  userId: string
  order_sn: string
  /** code to be redeemed in a hospital, until its last day */
  verify?: { code: string; end_date: string }
}

/**
 * Goods by post go from 20 over 30 to 40; an order with a code starts at 21 and ends at 41 or 42.
 */
export const stateTexts: Record<number, string> = {
  20: '待发货',
  21: '未使用',
  30: '待收货',
  40: '已完成',
  41: '已使用',
  42: '已过期',
  50: '已取消',
}

/** Hours after which an order is sent, and after which its buyer has it for certain. */
const [SENT_AFTER, RECEIVED_AFTER] = [36, 15 * 24]

// The callback reads pointsOrders, which is declared further down, so it can't run before this
// module has loaded.
asTimePasses(() => {
  for (const order of pointsOrders) {
    const hours = time().diff(time(readTime(order.add_time!)), 'hour')
    // Both limits count from add_time, and this check comes first. An order still at 20 after 400
    // hours therefore passes through 30 to 40 in a single run.
    if (order.state === 20 && hours >= SENT_AFTER) order.state = 30
    if (order.state === 30 && hours >= RECEIVED_AFTER) order.state = 40
    // Dates in this format compare correctly as text, and the last day itself still counts as
    // valid. An order in state 21 must carry `verify`.
    if (order.state === 21 && order.verify!.end_date < time().format('YYYY-MM-DD')) order.state = 42
    order.state_text = stateTexts[order.state!]
  }
})

const home = {
  name: '林小满',
  mobile: '13800000001',
  area_info: '北京市 北京市 朝阳区',
  address: '花坞北里8号楼2单元601',
}

/**
 * Only builds the order: the caller has to store it and to settle the points. `more` comes last
 * and wins, but state_text follows the `state` argument.
 */
export function pointsOrder(userId: string, item: PointsGoods, state: number, more: Partial<PointsOrder> = {}) {
  const id = newId()
  return {
    userId,
    order_sn: `71000000${id}`,
    type: item.type,
    good_type: item.good_type,
    state,
    state_text: stateTexts[state],
    add_time: timeText(),
    goods: [{ image: item.image, name: item.name, integral: item.points, qty: 1, product_id: item.id }],
    ...more,
  } satisfies PointsOrder
}

export const pointsOrders = table<PointsOrder>('pointsOrders', () => {
  const own = (serial: number, goodsId: number, state: number, daysAgo: number, more: Partial<PointsOrder> = {}) => {
    const item = pointsGoods.find(({ id }) => id === goodsId)!
    const add_time = timeText(time().subtract(daysAgo, 'day'))
    // Only goods by post need an address.
    const address = item.type === 1 ? home : undefined
    return { ...pointsOrder(LIN, item, state), order_sn: `710000008${serial}`, add_time, address, ...more }
  }
  const until = (days: number) => time().add(days, 'day').format('YYYY-MM-DD')
  // The days fit together: each code lasts 90 days from its order, as in 6 + 84, 61 + 29 and 200 -
  // 110.
  return [
    own(101, 7002, 20, 1),
    own(102, 7001, 30, 4),
    own(103, 7003, 40, 40),
    own(104, 7004, 50, 55),
    own(105, 7005, 21, 6, { verify: { code: '660810518', end_date: until(84) } }),
    own(106, 7012, 41, 61, { verify: { code: '660810619', end_date: until(29) } }),
    own(107, 7012, 42, 200, { verify: { code: '660810720', end_date: until(-110) } }),
    own(108, 7008, 40, 12),
    own(109, 7006, 40, 20),
  ]
})
