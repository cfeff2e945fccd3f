import type { MallVrOrder as SentVrOrder } from '../../src/domain/order/mallOrders'
import { asTimePasses, newId, now, readTime, timeText } from '../core/state'
import { cardKinds } from '../data/cards'
import { pictureOf, type Sku, specText, takeStock } from '../data/goods'
import { type MallVrOrder, vrOrders } from '../data/orders'
import { type User, users } from '../data/users'
import { leftOf, offerPayables } from '../payments'
import { returnCredit, spendCredit } from './credit'
import { isNewcomer, priceOf, sumOf, type Way } from './prices'
import { yuan } from './records'
import { isRequestOpen, refundOf } from './requests'

/* Orders for services and cards, whichever page they come from: the buyer redeems them in a hospital. */

export type ServiceOrder = MallVrOrder & {
  /** fen that a health card pays */
  credit?: number
}
export const serviceOrders = vrOrders as ServiceOrder[]

interface Wish {
  sku: Sku
  count: number
  way?: Way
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
export function placeServiceOrder(user: User, { sku, count, group, way, order_type }: Wish): ServiceOrder | undefined {
  if (takeStock([{ sku: sku.id, count }]).short.length) return undefined
  const gift = giftOf(sku)
  const amount = sumOf(sku, count, user, undefined, way)
  const price = priceOf(sku, user, undefined, way)
  const order_id = newId()
  const order: ServiceOrder = {
    userId: user.userId,
    order_id,
    order_sn: `9000000000${order_id}`,
    store_name: 'Tavro商城',
    order_type: order_type ?? (group ? GROUP_BUY : '1'),
    state_desc: '待付款',
    order_state: '10',
    until: now() + PATIENCE,
    goods_id: sku.id,
    goods_commonid: sku.spu.id,
    goods_name: `${sku.spu.brand} ${sku.spu.name}`,
    goods_image_url: pictureOf(sku),
    goods_spec: specText(sku),
    goods_price: yuan(Math.round(amount / count)),
    goods_num: count,
    order_amount: yuan(amount),
    credit: price.kind === 'credit' ? sku.market * count - amount : 0,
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
  return order
}

type Take = (order: ServiceOrder) => void
const takers: Take[] = []
const returners: Take[] = []

/** What else a payment brings: a contract, a card, a place in a group. Say it once, beside the subject. */
export const whenServicePaid = (take: Take) => void takers.push(take)
/** How that is taken back when the order ends. */
export const whenServiceEnded = (giveUp: Take) => void returners.push(giveUp)

const isUnused = ({ vr_state }: { vr_state: string }) => vr_state === '0'

/** Ends what was not used of an order. Its money goes back by `giveBack`. */
export function endServiceOrder(order: ServiceOrder) {
  const unused = order.code_list.filter(isUnused)
  const isPartlyUsed = order.code_list.some(({ vr_state }) => vr_state === '1')
  const pieces = isPartlyUsed ? unused.length : Number(order.goods_num)
  for (const code of unused) Object.assign(code, { vr_state: '2', vr_code_desc: '退款已完成' })
  takeStock([{ sku: order.goods_id, count: -pieces }])
  returnCredit(`v-${order.order_id}`, pieces / Number(order.goods_num))
  if (isPartlyUsed) return completeService(order)
  // what was given along goes with it
  Object.assign(order, { order_state: '0', state_desc: '已取消', gift_order_list: undefined })
  for (const giveUp of returners) giveUp(order)
}

/** Cancels an unpaid order. */
export function cancelServiceOrder(order: ServiceOrder) {
  if (order.order_state !== '10') return false
  endServiceOrder(order)
  return true
}

const completeService = (order: ServiceOrder) =>
  void Object.assign(order, {
    state_desc: '已完成',
    order_state: '40',
    finnshed_time: timeText(),
    if_evaluation: true,
  } satisfies Partial<ServiceOrder>)

/** Uses a code, unless its money is asked back; the last one completes the order. */
export function useCode(order: ServiceOrder, code: string) {
  const used = order.code_list.find(({ vr_code, vr_state }) => vr_code === code && vr_state === '0')
  if (!used || isRequestOpen(order.order_sn)) return false
  used.vr_state = '1'
  if (!order.code_list.some(isUnused)) completeService(order)
  return true
}

/** The codes that the buyer shows in a hospital. Those of a group come once that it is complete. */
export function issueCodes(order: ServiceOrder) {
  order.code_list = Array.from({ length: Number(order.goods_num) }, (_, index) => ({
    vr_code: `${6608 + index}${order.order_id}`,
    vr_state: '0',
    vr_code_desc: '下单后180天内有效',
    qr_pic_url: '',
  }))
}

const HEALTH_CARD = '17'
export const isCard = ({ order_type }: Pick<ServiceOrder, 'order_type'>) => order_type === HEALTH_CARD
const DAY = 24 * 3600_000
/** A health card can be given back for free for 15 days; then each month begun costs a tenth of its price. */
function feeOf({ payment_time }: ServiceOrder) {
  const months = Math.ceil((Math.ceil((now() - readTime(payment_time!)) / DAY) - 15) / 30)
  return Math.min(1, Math.max(0, months) / 10)
}

/** Fen that the buyer can have back now. */
export function refundable(order: ServiceOrder) {
  const left = leftOf(order.order_sn)
  if (isCard(order)) return Math.round(left * (1 - feeOf(order)))
  const { length } = order.code_list
  return length ? Math.round((left * order.code_list.filter(isUnused).length) / length) : left
}

/** Whether the buyer can ask for money now. */
export const canRefundService = (order: ServiceOrder) =>
  order.state_desc === '已支付' && order.code_list.some(isUnused) && refundable(order) > 0 && !refundOf(order.order_id)

// who has waited too long is cancelled
asTimePasses(() => {
  for (const order of serviceOrders) if (order.until < now()) cancelServiceOrder(order)
})
export const serviceOrdersOf = ({ userId }: User) => serviceOrders.filter(order => order.userId === userId)

/** An order for its list and its page. */
export function shownService({ until, ...order }: ServiceOrder) {
  const isAsked = isRequestOpen(order.order_sn)
  const code_list = order.code_list.map(code =>
    isAsked && isUnused(code) ? { ...code, vr_code_desc: '退款审核中' } : code,
  )
  const isInsured = insured.has(order.goods_commonid) && order.code_list.length > 0 && order.order_state !== '0'
  return {
    ...order,
    code_list,
    card_tid: cardKinds.find(({ sku_id }) => sku_id === order.goods_id)?.id,
    if_resend: canRefundService({ until, ...order }) ? 1 : 0,
    // without codes none is being refunded
    if_refund: code_list.length ? 0 : 1,
    vr_invalid_refund: 1 as const,
    order_tips_time: order.order_state === '10' ? Math.ceil((until - now()) / 1000) : 0,
    pet_insurance: isInsured
      ? {
          link: `/insurance-claim?order=${order.order_sn}`,
          available: order.code_list.some(({ vr_state }) => vr_state === '1'),
        }
      : undefined,
  } satisfies SentVrOrder
}

offerPayables(number => {
  const order = serviceOrders.find(({ order_sn }) => order_sn === number)
  if (!order) return undefined
  const amount = Math.round(Number(order.order_amount) * 100)
  return {
    orderSn: order.order_sn,
    userId: order.userId,
    kind: order.group ? 'group' : 'mallVr',
    title: order.goods_name,
    amount,
    state: order.order_state === '10' ? 'open' : order.order_state === '0' ? 'closed' : 'paid',
    paid(method) {
      Object.assign(order, {
        state_desc: '已支付',
        order_state: '20',
        payment_name: { card: '储值卡支付', alipay: '支付宝', wechat: '微信支付' }[method],
        payment_time: timeText(),
      } satisfies Partial<ServiceOrder>)
      if (!order.group) issueCodes(order)
      const { order_id, goods_name: name, credit = 0 } = order
      const buyer = users.find(({ userId }) => userId === order.userId)!
      spendCredit(buyer, { name, full: amount + credit, credit, link: `v-${order_id}` })
      for (const take of takers) take(order)
    },
  }
})
