import { now, table, time, timeText } from '../core/state'
import { findSku, fullName, pictureOf } from './goods'
import { LIN } from './users'
import { freightFor } from '../shop/freight'

/** Goods that are delivered, ordered from one store. Amounts in fen, times in ms. */
export interface GoodsOrder {
  order_id: number
  order_sn: string
  /** shared by the orders that come from one checkout: they are paid together */
  pay_sn: string
  userId: string
  store: number
  /** 0 cancelled, 10 awaits payment, 20 paid, 30 shipped, 40 completed */
  state: 0 | 10 | 20 | 30 | 40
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
  periods?: { count: number; interval: number }
  /** a group buy, joining the group of this number unless it opens one */
  group?: { gid: number; joined: string }
  /** slot of a flash sale */
  cid?: number
  /** a request for help to buy */
  power?: number
  /** the order that entitled to it */
  because?: string
  /** the buyer was new to the mall */
  first?: boolean

  created: number
  paid?: number
  shipped?: number
  finished?: number
  method?: string
}

const DAY = 24 * 3600 * 1000

function order(id: number, state: GoodsOrder['state'], daysAgo: number, ...skus: [id: number, count: number][]) {
  const created = now() - daysAgo * DAY
  const lines = skus.map(([sku, count], index) => {
    const { price } = findSku(sku)!
    return { rec_id: id * 10 + index, sku, count, price, total: price * count }
  })
  const goods = lines.reduce((sum, { total }) => sum + total, 0)
  const freight = freightFor(goods)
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
    address: { name: '林小满', phone: '13800000001', text: '北京市 北京市 朝阳区 花家地街8号 花家地北里8号楼2单元601' },
    message: '',
    created,
    ...(state > 10 && { paid: created + 60_000, method: 'wechat' }),
    ...(state > 20 && { shipped: created + DAY }),
    ...(state > 30 && { finished: created + 4 * DAY }),
  } satisfies GoodsOrder
}

export const goodsOrders = table<GoodsOrder>('goodsOrders', () => [
  order(5101, 20, 0.4, [200201, 1], [242501, 2]),
  order(5102, 30, 2, [211002, 1]),
  order(5103, 40, 23, [200101, 1]),
  order(5104, 0, 31, [244101, 1]),
])

/** An order for a service or a card, which the buyer redeems in a hospital. Amounts are yuan texts. */
export interface MallVrOrder {
  userId: string
  order_id: number
  order_sn: string
  store_name: string
  /** "17" health card, "18" home doctor, else a plain service */
  order_type: string
  state_desc: '待付款' | '已支付' | '已完成' | '已取消'
  /** "10" awaits payment */
  order_state: string
  /** seconds left to pay */
  order_tips_time: number
  goods_id: number
  goods_commonid: number
  goods_name: string
  goods_image_url: string
  goods_spec: string
  goods_price: string
  goods_num: number
  order_amount: string
  payment_name: string
  add_time: string
  payment_time: string
  finnshed_time: string
  /** "1" used */
  code_list: { vr_code: string; vr_state: '0' | '1'; vr_code_desc: string; qr_pic_url: string }[]
  if_evaluation: boolean
}

const states = { 待付款: '10', 已支付: '20', 已完成: '40', 已取消: '0' }

function service(id: number, state_desc: MallVrOrder['state_desc'], daysAgo: number, goods: number): MallVrOrder {
  const at = time().subtract(daysAgo, 'day')
  const paid = state_desc === '已支付' || state_desc === '已完成'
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
    order_tips_time: 0,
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
            vr_state: state_desc === '已完成' ? '1' : '0',
            vr_code_desc: `有效期至 ${at.add(1, 'year').format('YYYY-MM-DD')}`,
            qr_pic_url: '',
          },
        ]
      : [],
    if_evaluation: state_desc === '已完成',
  }
}

export const vrOrders = table<MallVrOrder>('vrOrders', () => [
  service(4101, '已支付', 3, 251601),
  service(4102, '已完成', 41, 252601),
])
