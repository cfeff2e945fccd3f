import { newId, table, time, timeText } from '../core/state'
import { openCardAccount } from './insurance'
import { LIN, type User } from './users'

/** A health card that a user has bought. */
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
  {
    id: 3002,
    userId: LIN,
    order_sn: '8000000000003002',
    t_id: 5,
    card_id: 'TV88003002',
    card_name: 'Tavro健康卡·华南版',
    order_state: 20,
    pay_time: timeText(time().subtract(5, 'day')),
    expiry_date: timeText(time().subtract(5, 'day').add(1, 'year')),
    order_amount: 7900,
    org_id: 13,
  },
])

export const isExpired = ({ expiry_date }: CardOrder) => expiry_date < timeText()

export const cardsOf = (user?: User) => cardOrders.filter(order => order.userId === user?.userId)
export const activeCardsOf = (user?: User) => cardsOf(user).filter(order => order.order_state > 0 && !isExpired(order))

const equity = (
  id: number,
  equity_type: number,
  picture: string,
  equity_name: string,
  equity_copy: string,
  price: number,
  jump_url = '',
) => ({
  id,
  equity_type,
  equity_name,
  equity_copy,
  equity_price: price,
  equity_info: `<p>健康卡会员可享<b>${equity_name}</b>：${equity_copy}，每年约省${price}元。</p>`,
  equity_rule: '<p>1. 权益自开卡之日起生效，卡到期后失效。</p><p>2. 每张卡单独计算，不可转让。</p>',
  equity_icon: `/sandbox-picture/icon/${picture}.png`,
  equity_img: `/sandbox-picture/banner/${equity_name}-${equity_copy}-${picture}@702x240.png`,
  jump_url,
  status: 1,
  main_title: `价值${price}元`,
  sub_title: '每张卡每年',
})

/** Kinds of health cards, with what they give. */
export const cardKinds = [
  { id: 1, card_name: 'Tavro健康卡', sku_id: 108389, member_disc_price: '99.00', member_price: '199.00' },
  { id: 5, card_name: 'Tavro健康卡·华南版', sku_id: 108390, member_disc_price: '79.00', member_price: '169.00' },
].map(kind => ({
  ...kind,
  gift_name: '开卡礼包',
  save_money: 1280,
  /** examinations and a toothbrushing, which cost card holders what their pages say */
  vip_pet_coupon: '251601,251801,253501',
  tip_title: '开卡立得价值299元礼包',
  data: [
    equity(1, 5, 'gift', '开卡礼包', '四选一 带回家', 299),
    equity(2, 4, 'coupon', '会员专享价', '全场低至8折', 360, 'mini://app/vip/vip-goods'),
    equity(3, 2, 'medical', '到店服务券', '体检洗护会员价', 198),
    equity(4, 10, 'vaccine', '健康商品', '驱虫疫苗特惠', 168),
    equity(5, 9, 'fire', '特价专区', '每周二上新', 120, 'mini://app/vip/vip-goods'),
    equity(6, 6, 'chat', '专属顾问', '7×12小时在线', 135),
  ],
}))

/** Member levels by the health value that they need. The app draws V2 and V3 in silver, V4 and V5 in gold. */
export const levels = [
  { level_id: 0, level_name: '普通会员', health_val: 0 },
  { level_id: 1, level_name: '青铜会员', health_val: 100 },
  { level_id: 2, level_name: '白银会员', health_val: 500 },
  { level_id: 3, level_name: '银冠会员', health_val: 1500 },
  { level_id: 4, level_name: '黄金会员', health_val: 3500 },
  { level_id: 5, level_name: '金冠会员', health_val: 8000 },
  { level_id: 6, level_name: '钻石会员', health_val: 18000 },
  { level_id: 7, level_name: '钻冠会员', health_val: 36000 },
  { level_id: 8, level_name: '至尊会员', health_val: 72000 },
]

/** Gives a user a new card. A card activated by a code has no order and cost nothing. */
export function enterCard(userId: string, t_id: number, { amount = 0, order_sn = '' } = {}) {
  const id = newId()
  cardOrders.unshift({
    id,
    userId,
    order_sn: order_sn || `8000000000${id}`,
    t_id,
    card_id: `TV88${id}`,
    card_name: cardKinds.find(kind => kind.id === t_id)!.card_name,
    order_state: 20,
    pay_time: timeText(),
    expiry_date: timeText(time().add(1, 'year')),
    order_amount: amount,
    org_id: t_id === 5 ? 13 : 1,
  })
  openCardAccount(id)
}

/** Codes that activate a card, each of them once. */
export const cardCodes = table<{ code: string; t_id: number; userId: string }>('cardCodes', () => [
  { code: 'TAVRO2026A', t_id: 1, userId: '' },
  { code: 'TAVRO2026B', t_id: 5, userId: '' },
  { code: 'TAVRO2025X', t_id: 1, userId: LIN },
])

export const levelOf = (value: number) => levels.filter(level => level.health_val <= value).at(-1)!
