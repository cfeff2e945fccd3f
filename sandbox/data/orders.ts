import type { MallVrOrder as SentVrOrder, RedeemCode } from '../../src/domain/order/mallOrders'
import { now, table, time, timeText } from '../core/state'
import { findSku, findSpu, fullName, pictureOf } from './goods'
import { groupBuys, groupPrice } from './promotions'
import { LIN } from './users'

/** How far an order, or one delivery of it, has come. */
interface Progress {
  /** 0 cancelled, 10 awaits payment, 20 paid, 30 shipped, 40 completed */
  state: 0 | 10 | 20 | 30 | 40
  shipped?: number
  /** its buyer has asked for more time to receive it */
  delayed?: boolean
  finished?: number
}

/** Goods that are delivered, ordered from one store. Amounts in fen, times in ms. */
export interface GoodsOrder extends Progress {
  order_id: number
  order_sn: string
  /** shared by the orders that come from one checkout: they are paid together */
  pay_sn: string
  userId: string
  store: number
  /** `total` is what all pieces of the line cost before vouchers */
  lines: { rec_id: number; sku: number; count: number; price: number; total: number }[]
  freight: number
  /** taken off by the rules of the store and by the service credit of a card */
  reduced: number
  credit: number
  voucher?: { id: number; amount: number }
  /** what the buyer pays in all */
  amount: number
  address: { name: string; phone: string; text: string }
  message: string

  presale?: { deposit: number; restFrom: number; restUntil: number; depositPaid?: number }
  /** days between the deliveries of a purchase in periods, and what has become of each */
  periods?: { interval: number; deliveries: Progress[] }
  /** which delivery of a period purchase this is */
  delivery?: number
  /** a group buy, joining the group of this number unless it opens one */
  group?: {
    gid: number
    joined: string
    /** all places are taken and paid, so that the goods can go out */
    complete?: true
    /** its time ran out before it was complete */
    failed?: true
  }
  /** slot of a flash sale */
  cid?: number
  /** a request for help to buy */
  power?: number
  /** the order that entitled to it */
  because?: string
  /** the buyer was new to the mall */
  first?: boolean

  created: number
  /** when it has to be paid, unless after the usual time */
  until?: number
  paid?: number
  /** what its buyer has written, by id */
  evaluations?: number[]
}

const DAY = 24 * 3600 * 1000

function order(id: number, state: GoodsOrder['state'], daysAgo: number, ...skus: [id: number, count: number][]) {
  const created = now() - daysAgo * DAY
  const lines = skus.map(([sku, count], index) => {
    const { price } = findSku(sku)!
    return { rec_id: id * 10 + index, sku, count, price, total: price * count }
  })
  const goods = lines.reduce((sum, { total }) => sum + total, 0)
  const freight = goods < 6900 ? 800 : 0
  return {
    order_id: id,
    order_sn: `600000000000${id}`,
    pay_sn: `500000000000${id}`,
    userId: LIN,
    store: 1,
    state,
    lines,
    freight,
    reduced: 0,
    credit: 0,
    amount: goods + freight,
    address: { name: '林小满', phone: '13800000001', text: '北京市 北京市 朝阳区 花坞街8号 花坞北里8号楼2单元601' },
    message: '',
    created,
    ...(state > 10 && { paid: created + 60_000 }),
    ...(state > 20 && { shipped: created + DAY }),
    ...(state > 30 && { finished: created + 4 * DAY }),
  } satisfies GoodsOrder
}

/** A presale whose deposit is paid and whose rest is due. */
function restDue(id: number, sku: number): GoodsOrder {
  const placed = order(id, 10, 9, [sku, 1])
  const paidAt = placed.created + 60_000
  const [restFrom, restUntil] = [-1, 6].map(days => time().add(days, 'day').startOf('day').unix())
  return {
    ...placed,
    presale: { deposit: 2000, restFrom: restFrom!, restUntil: restUntil!, depositPaid: paidAt },
  }
}

/** Bought at the price of a group, which has one number for the order and its payment. */
function groupOrder(id: number, state: GoodsOrder['state'], daysAgo: number, gid: number, joined = ''): GoodsOrder {
  const buy = groupBuys.find(group => group.gid === gid)!
  const sku = findSpu(buy.spu)!.skus[0]!
  const placed = order(id, state, daysAgo, [sku.id, 1])
  const price = groupPrice(sku, buy)
  const [line] = placed.lines
  const own = { order_sn: placed.pay_sn, group: { gid, joined }, freight: 0, amount: price }
  return { ...placed, ...own, lines: [{ ...line!, price, total: price }] }
}

/** Goods that come in so many monthly deliveries. */
function periodOrder(id: number, state: GoodsOrder['state'], daysAgo: number, sku: number, count: number): GoodsOrder {
  const placed = order(id, state, daysAgo, [sku, 1])
  const line = placed.lines[0]!
  const total = line.price * count
  return {
    ...placed,
    lines: [{ ...line, total }],
    freight: 0,
    amount: total,
    periods: { interval: 30, deliveries: Array.from({ length: count }, () => ({ state: 20 })) },
  }
}

export const goodsOrders = table<GoodsOrder>('goodsOrders', () => [
  // long enough to be looked at
  { ...order(5105, 10, 0.01, [210201, 1], [243201, 1]), until: now() + DAY },
  order(5101, 20, 0.4, [200201, 1], [242501, 2]),
  order(5102, 30, 2, [211002, 1]),
  restDue(5106, 200301),
  order(5103, 40, 23, [200101, 1]),
  // a health card has paid a tenth
  { ...order(5117, 40, 24, [201901, 1]), credit: 1890, amount: 17010 },
  order(5104, 0, 31, [244101, 1]),
  { ...periodOrder(5121, 10, 0.01, 200101, 3), until: now() + DAY },
  periodOrder(5122, 20, 5, 241101, 6),
  // those of `refunds`
  order(5111, 20, 1.5, [243101, 1]),
  order(5112, 40, 8, [243401, 1]),
  order(5113, 40, 12, [241101, 1]),
  order(5114, 20, 3, [212201, 1]),
  { ...order(5115, 0, 17, [211901, 1]), paid: now() - 16 * DAY },
  order(5116, 40, 26, [242701, 1]),
  // one for each way that a group can go
  { ...groupOrder(5131, 10, 0.01, 7003, '7000000070030'), until: now() + DAY },
  groupOrder(5132, 20, 0.3, 7005),
  groupOrder(5133, 20, 1.2, 7004, '7000000070040'),
  groupOrder(5134, 20, 4, 7002),
  groupOrder(5135, 0, 9, 7001),
])

/** An order for a service or a card, which the buyer redeems in a hospital. */
export interface MallVrOrder extends SentVrOrder {
  userId: string
  order_id: number
  order_type: string
  state_desc: '待付款' | '已支付' | '已完成' | '已取消'
  goods_id: number
  goods_commonid: number
  add_time: string
  code_list: RedeemCode[]
  if_evaluation: boolean
  group?: GoodsOrder['group']
  /** when it has to be paid, in ms */
  until: number
}

const states = { 待付款: '10', 已支付: '20', 已完成: '40', 已取消: '0' }
const codeStates = { 待付款: '0', 已支付: '0', 已完成: '1', 已取消: '2' }

/** A cancelled one was paid and refunded. */
function service(id: number, state_desc: MallVrOrder['state_desc'], daysAgo: number, goods: number): MallVrOrder {
  const at = time().subtract(daysAgo, 'day')
  const paid = state_desc !== '待付款'
  const sku = findSku(goods)!
  const price = (sku.price / 100).toFixed(2)
  return {
    userId: LIN,
    order_id: id,
    order_sn: `9000000000${id}`,
    store_name: 'Tavro商城',
    order_type: '1',
    state_desc,
    order_state: states[state_desc],
    until: at.valueOf() + DAY,
    goods_id: sku.id,
    goods_commonid: sku.spu.id,
    goods_name: fullName(sku),
    goods_image_url: pictureOf(sku),
    goods_price: price,
    goods_spec: '',
    goods_num: 1,
    order_amount: price,
    payment_name: paid ? '微信支付' : '',
    add_time: timeText(at),
    payment_time: paid ? timeText(at.add(1, 'minute')) : '',
    finnshed_time: state_desc === '已完成' ? timeText(at.add(2, 'day')) : '',
    code_list: paid
      ? [
          {
            vr_code: `6608${id}`,
            vr_state: codeStates[state_desc],
            vr_code_desc: state_desc === '已取消' ? '退款已完成' : `有效期至 ${at.add(1, 'year').format('YYYY-MM-DD')}`,
            qr_pic_url: '',
          },
        ]
      : [],
    if_evaluation: state_desc === '已完成',
  }
}

const homeDoctor = (id: number, state: MallVrOrder['state_desc'], daysAgo: number, goods: number, sign_id: number) => ({
  ...service(id, state, daysAgo, goods),
  order_type: '18',
  sign_id,
})

/** Given along with a service. */
function giftOf(order_id: number, goods: number) {
  const sku = findSku(goods)!
  return { order_id, goods_id: goods, goods_name: fullName(sku), goods_image: pictureOf(sku), goods_num: 1 }
}

export const vrOrders = table<MallVrOrder>('vrOrders', () => [
  service(4103, '待付款', 0, 252501),
  // a health card
  { ...service(4109, '待付款', 0, 108389), order_type: '17' },
  { ...service(4101, '已支付', 3, 251601), gift_order_list: [giftOf(4151, 252101)] },
  homeDoctor(4105, '已支付', 2, 254301, 6301),
  homeDoctor(4104, '已完成', 20, 254302, 6302),
  // those of `refunds`
  service(4111, '已支付', 1, 252101),
  service(4112, '已取消', 6, 251501),
  { ...service(4110, '已完成', 3, 251801), order_amount: '178.20' },
  service(4102, '已完成', 41, 252601),
  service(4108, '已完成', 60, 252201),
  homeDoctor(4107, '已取消', 62, 254301, 6304),
  homeDoctor(4106, '已完成', 200, 254301, 6303),
])
