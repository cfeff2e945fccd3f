import { newId, timeText } from '../core/state'
import { fullName, pictureOf, type Sku, specText, takeStock } from '../data/goods'
import { type GoodsOrder, type MallVrOrder, vrOrders } from '../data/orders'
import type { User } from '../data/users'
import { offerPayables } from '../payables'
import { priceOf, sumOf } from './prices'
import { yuan } from './records'

/* Orders for services and cards, whichever page they come from: the buyer redeems them in a hospital. */

export type ServiceOrder = MallVrOrder & { group?: GoodsOrder['group'] }
export const serviceOrders = vrOrders as ServiceOrder[]

interface Wish {
  sku: Sku
  count: number
  /** fen for all pieces, where it is not the price of the mall */
  amount?: number
  /** "17" health card, "18" home doctor */
  order_type?: string
  /** a group buy, joining the group of this number unless it opens one */
  group?: { gid: number; joined?: string }
}

const GROUP_BUY = '4'

/** Makes an unpaid order; none, and nothing is taken, when pieces are missing. */
export function placeServiceOrder(user: User, { sku, count, group, ...wish }: Wish): ServiceOrder | undefined {
  if (takeStock([{ sku: sku.id, count }]).short.length) return undefined
  const way = { group: Boolean(group) }
  const order_id = newId()
  const order: ServiceOrder = {
    userId: user.userId,
    order_id,
    order_sn: `9000000000${order_id}`,
    store_name: 'Tavro商城',
    order_type: wish.order_type ?? (group ? GROUP_BUY : '1'),
    state_desc: '待付款',
    order_state: '10',
    order_tips_time: 1800,
    goods_id: sku.id,
    goods_commonid: sku.spu.id,
    goods_name: fullName(sku),
    goods_image_url: pictureOf(sku),
    goods_spec: specText(sku),
    goods_price: yuan(priceOf(sku, user, undefined, way).amount),
    goods_num: count,
    order_amount: yuan(wish.amount ?? sumOf(sku, count, user, undefined, way)),
    payment_name: '',
    add_time: timeText(),
    payment_time: '',
    finnshed_time: '',
    code_list: [],
    if_evaluation: false,
    group: group && { joined: '', ...group },
  }
  serviceOrders.unshift(order)
  user.newcomerTag = 3
  return order
}

type Take = (order: ServiceOrder) => void
const takers: Take[] = []

/** What else a payment brings: a contract, a card, a place in a group. Say it once, beside the subject. */
export const whenServicePaid = (take: Take) => void takers.push(take)

offerPayables(number => {
  const order = serviceOrders.find(({ order_sn }) => order_sn === number)
  if (!order) return undefined
  return {
    orderSn: order.order_sn,
    userId: order.userId,
    kind: order.group ? 'group' : 'mallVr',
    title: order.goods_name,
    amount: Math.round(Number(order.order_amount) * 100),
    state: order.order_state === '10' ? 'open' : order.order_state === '0' ? 'closed' : 'paid',
    paid(method) {
      Object.assign(order, {
        state_desc: '已支付',
        order_state: '20',
        payment_name: { card: '储值卡支付', alipay: '支付宝', wechat: '微信支付' }[method],
        payment_time: timeText(),
        code_list: [{ vr_code: `6608${order.order_id}`, vr_state: '0', vr_code_desc: '一年内有效', qr_pic_url: '' }],
      } satisfies Partial<ServiceOrder>)
      for (const take of takers) take(order)
    },
  }
})
