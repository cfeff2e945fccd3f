import { newId, now, timeText } from '../core/state'
import { pictureOf, type Sku, specText, takeStock } from '../data/goods'
import { type GoodsOrder, type MallVrOrder, vrOrders } from '../data/orders'
import { type User, users } from '../data/users'
import { offerPayables } from '../payables'
import { isNewcomer, priceOf, sumOf } from './prices'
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
/** Unpaid orders are cancelled after this time. */
const PATIENCE = 30 * 60_000

/** Services that come with an insurance for the pet. */
const insured = new Set([2516])
export const giftOf = ({ spu }: Sku) =>
  insured.has(spu.id) ? { goods_id: 259901, name: '宠物意外险 30天' } : undefined

/** Makes an unpaid order; none, and nothing is taken, when pieces are missing. */
export function placeServiceOrder(user: User, { sku, count, group, ...wish }: Wish): ServiceOrder | undefined {
  if (takeStock([{ sku: sku.id, count }]).short.length) return undefined
  const way = { group: Boolean(group) }
  const gift = giftOf(sku)
  const order_id = newId()
  const order: ServiceOrder = {
    userId: user.userId,
    order_id,
    order_sn: `9000000000${order_id}`,
    store_name: 'Tavro商城',
    order_type: wish.order_type ?? (group ? GROUP_BUY : '1'),
    state_desc: '待付款',
    order_state: '10',
    until: now() + PATIENCE,
    goods_id: sku.id,
    goods_commonid: sku.spu.id,
    goods_name: `${sku.spu.brand} ${sku.spu.name}`,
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
    first_order: isNewcomer(user) ? '1' : '0',
    if_evaluation: false,
    gift_order_list: gift && [
      {
        order_id: newId(),
        goods_id: gift.goods_id,
        goods_name: gift.name,
        goods_image: pictureOf(sku),
        goods_num: count,
      },
    ],
    group: group && { joined: '', ...group },
  }
  serviceOrders.unshift(order)
  user.newcomerTag = 3
  return order
}

/** Ends an unpaid order and puts everything back. */
export function cancelServiceOrder(order: ServiceOrder) {
  if (order.order_state !== '10') return false
  Object.assign(order, { order_state: '0', state_desc: '已取消' })
  takeStock([{ sku: order.goods_id, count: -Number(order.goods_num) }])
  const user = users.find(({ userId }) => userId === order.userId)
  if (user && order.first_order === '1') user.newcomerTag = 1
  return true
}

/** All orders as they stand now: who has waited too long is cancelled. */
function currentOrders() {
  for (const order of serviceOrders) if (order.until < now()) cancelServiceOrder(order)
  return serviceOrders
}
export const serviceOrdersOf = ({ userId }: User) => currentOrders().filter(order => order.userId === userId)

/** An order for its list and its page. */
export function shownService({ until, ...order }: ServiceOrder) {
  const isInsured = insured.has(order.goods_commonid) && order.code_list.length > 0
  return {
    ...order,
    vr_invalid_refund: 1 as const,
    order_tips_time: order.order_state === '10' ? Math.ceil((until - now()) / 1000) : 0,
    pet_insurance: isInsured
      ? {
          link: `/insurance-claim?order=${order.order_sn}`,
          available: order.code_list.some(({ vr_state }) => vr_state === '1'),
        }
      : undefined,
  }
}

type Take = (order: ServiceOrder) => void
const takers: Take[] = []

/** What else a payment brings: a contract, a card, a place in a group. Say it once, beside the subject. */
export const whenServicePaid = (take: Take) => void takers.push(take)

offerPayables(number => {
  const order = currentOrders().find(({ order_sn }) => order_sn === number)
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
        code_list: Array.from({ length: Number(order.goods_num) }, (_, index) => ({
          vr_code: `${6608 + index}${order.order_id}`,
          vr_state: '0',
          vr_code_desc: '下单后180天内有效',
          qr_pic_url: '',
        })),
      } satisfies Partial<ServiceOrder>)
      for (const take of takers) take(order)
    },
  }
})
