import { table, time, timeText } from '../core/state'
import { LIN } from './users'

/** A health card that somebody has bought. */
export interface CardOrder {
  id: number
  userId: string
  order_sn: string
  /** kind of card */
  t_id: number
  card_id: string
  card_name: string
  /** 20 paid, 40 past its refund time, 0 refunded */
  order_state: number
  pay_time: string
  expiry_date: string
  /** fen */
  order_amount: number
  org_id: number
}

export const cardOrders = table<CardOrder>('cardOrders', () => [
  {
    id: 3001,
    userId: LIN,
    order_sn: '8000000000003001',
    t_id: 1,
    card_id: 'TV88003001',
    card_name: 'Tavro健康卡',
    order_state: 40,
    pay_time: timeText(time().subtract(96, 'day')),
    expiry_date: timeText(time().subtract(96, 'day').add(1, 'year')),
    order_amount: 9900,
    org_id: 1,
  },
])

export const isExpired = ({ expiry_date }: CardOrder) => expiry_date < timeText()

const equity = (
  id: number,
  equity_type: number,
  picture: string,
  equity_name: string,
  equity_copy: string,
  price: number,
) => ({
  id,
  equity_type,
  equity_name,
  equity_copy,
  equity_price: price,
  equity_icon: `/sandbox-picture/icon/${picture}.png`,
  equity_img: `/sandbox-picture/banner/${equity_name}-${equity_copy}-${picture}.png`,
  jump_url: '',
  status: 1,
  main_title: equity_name,
  sub_title: equity_copy,
})

/** Kinds of health cards, with what they give. */
export const cardKinds = [
  { id: 1, card_name: 'Tavro健康卡', sku_id: 108389, member_disc_price: '99.00', member_price: '199.00' },
  { id: 5, card_name: 'Tavro健康卡·华南版', sku_id: 108390, member_disc_price: '79.00', member_price: '169.00' },
].map(kind => ({
  ...kind,
  gift_name: '开卡礼包',
  save_money: 1280,
  vip_pet_coupon: '',
  tip_title: '开卡立得价值299元礼包',
  data: [
    equity(1, 5, 'gift', '开卡礼包', '六选一 带回家', 299),
    equity(2, 4, 'coupon', '会员专享价', '全场低至8折', 360),
    equity(3, 1, 'medical', '免费体检', '每年一次', 198),
    equity(4, 10, 'vaccine', '健康商品', '驱虫疫苗特惠', 168),
    equity(5, 9, 'fire', '特价专区', '每周二上新', 120),
    equity(6, 6, 'chat', '专属顾问', '7×12小时在线', 135),
  ],
}))

/** Member levels by the health value that they take. */
export const levels = [
  { level_id: 0, level_name: '普通会员', health_val: 0 },
  { level_id: 1, level_name: '青铜会员', health_val: 100 },
  { level_id: 2, level_name: '白银会员', health_val: 500 },
  { level_id: 3, level_name: '黄金会员', health_val: 1500 },
  { level_id: 4, level_name: '铂金会员', health_val: 3500 },
  { level_id: 5, level_name: '钻石会员', health_val: 8000 },
  { level_id: 6, level_name: '黑钻会员', health_val: 18000 },
]

export const levelOf = (value: number) => levels.filter(level => level.health_val <= value).at(-1)!
