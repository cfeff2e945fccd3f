import { asTimePasses, newId, now, readTime, timeText } from '../core/state'
import { findSku, fullName, pictureOf } from '../data/goods'
import type { GoodsOrder } from '../data/orders'
import {
  enterRefund,
  enterServiceRefund,
  type Refund,
  refundReasons,
  refunds,
  type ServiceRefund,
  serviceRefunds,
} from '../data/refunds'
import { giveBack, leftOf } from '../payments'
import { returnCredit } from './credit'
import { creditLink, endDeliveries, endOrder, wholeOf } from './orders'
import { yuan } from './records'
import { endServiceOrder, refundable, type ServiceOrder, serviceOrders } from './serviceOrders'
import { storeName } from './stores'

/* Money of the mall that goes back: who asks for it, who agrees, and what becomes of the order. */

const fen = (yuan: string) => Math.round(Number(yuan) * 100)

/* ---- goods ---- */

const [REVIEWED, TO_SEND, SENT, PAYING, REFUNDED, CLOSED] = [10, 11, 12, 20, 30, 51]

type Request = Pick<Refund, 'refund_type' | 'refund_amount' | 'reason_info' | 'buyer_message' | 'pic_list'>

/** Enters the request of a buyer. */
export function requestRefund(order: GoodsOrder, lines: GoodsOrder['lines'], request: Request) {
  const id = newId()
  const goods = lines.map(({ rec_id, sku: own, count }) => {
    const sku = findSku(own)!
    return { rec_id, sku, name: fullName(sku), picture: pictureOf(sku), count }
  })
  const blank = {
    userId: order.userId,
    refund_id: id,
    refund_sn: `7000000000${id}`,
    order_id: order.order_id,
    order_sn: order.order_sn,
    order_state: order.state,
    is_head: order.periods ? 1 : 0,
    return_type: request.refund_type,
    ...request,
    store_name: storeName(order.store),
    goods: goods.map(({ picture, name, count }) => ({ goods_image: picture, goods_name: name, goods_num: count })),
    goods_list: goods.map(({ rec_id, sku, picture, name }) => {
      return { rec_id, goods_id: sku.id, goods_img_360: picture, goods_name: name }
    }),
    express_name: '',
    invoice_no: '',
    steps: [{ title: '提交申请', time: timeText() }],
  }
  const refund = enterRefund(blank as unknown as Refund, REVIEWED)
  refunds.push(refund)
  return refund
}

/** The money is back. An order that has nothing left to be sent ends, unless some of it was sent. */
function payBack(refund: Refund) {
  enterRefund(refund, REFUNDED)
  const order = wholeOf(refund)
  const amount = fen(refund.refund_amount)
  giveBack(order.order_sn, amount)
  if (order.state === 20 && (refund.is_head || !leftOf(order.order_sn))) return endOrder(order)
  returnCredit(creditLink(order), amount / (order.amount - order.freight))
  if (refund.is_head) endDeliveries(order)
}

/** The next step of the store or the platform; false while it is the buyer's turn, and at the end. */
export function approveRefund(refund: Refund) {
  const next = { [REVIEWED]: refund.refund_type === 2 ? TO_SEND : PAYING, [SENT]: PAYING }[refund.state]
  if (next) enterRefund(refund, next)
  else if (refund.state === PAYING) payBack(refund)
  else return false
  return true
}

/** Gives all the money for an order back at once, with an entry in the user's list of refunds. */
export function refundAtOnce(order: GoodsOrder, reason_info: string) {
  const request = { refund_type: 1, refund_amount: yuan(leftOf(order.order_sn)), reason_info } as const
  payBack(requestRefund(order, order.lines, { ...request, buyer_message: '', pic_list: [] }))
}

/** An order with a request for it, as the form reads it in which the request is changed. */
export function orderOfRequest<Order extends { goods_list: { rec_id: number }[] }>(refund: Refund, order: Order) {
  const { goods_list: own, refund_amount, reason_info, buyer_message, pic_list } = refund
  const chosen = refundReasons.find(reason => reason.reason_info === reason_info)
  return {
    order_info: {
      ...order,
      goods_list: order.goods_list.filter(({ rec_id }) => own.some(line => line.rec_id === rec_id)),
      real_pay_amount: refund_amount,
    },
    reason_info: {
      buyer_message,
      refund_pic: pic_list.map(pic => ({ pic })),
      // a whole order goes back without a choice of reasons
      reason_id: chosen?.reason_id ?? '',
      reason_list: chosen ? refundReasons : [],
    },
  }
}

/* ---- services and cards ---- */

/** Asks for what is left of an order for a service. */
export function requestServiceRefund(order: ServiceOrder, reason: string) {
  const id = newId()
  const blank = {
    userId: order.userId,
    refund_sn: `7100000000${id}`,
    order_id: order.order_id,
    order_sn: order.order_sn,
    buyer_message: reason,
    refund_amount: yuan(refundable(order)),
    steps: [],
    goods_id: order.goods_id,
    goods_name: order.goods_name,
    goods_image: order.goods_image_url,
    // used codes stay used
    goods_num: order.code_list.filter(({ vr_state }) => vr_state === '0').length || Number(order.goods_num),
    store_name: order.store_name,
    express_name: '',
    invoice_no: '',
  }
  const refund = enterServiceRefund(blank as unknown as ServiceRefund, 1)
  serviceRefunds.push(refund)
  return refund
}

/** The platform agrees to a request, which ends the order. */
export function approveServiceRefund(refund: ServiceRefund) {
  enterServiceRefund(refund, 2)
  giveBack(refund.order_sn, fen(refund.refund_amount))
  endServiceOrder(serviceOrders.find(({ order_id }) => order_id === refund.order_id)!)
  return refund
}

/* ---- what happens when nobody decides ---- */

const isOver = ({ state_deadline }: { state_deadline: number }) => state_deadline > 0 && state_deadline * 1000 <= now()
/** How long the money is on its way. */
const TRANSFER = 3 * 24 * 3600_000

asTimePasses(() => {
  for (const refund of refunds) {
    const isThere = refund.state === PAYING && readTime(refund.steps[0]!.time) + TRANSFER <= now()
    if (refund.state === TO_SEND && isOver(refund)) enterRefund(refund, CLOSED)
    else if (isThere || isOver(refund)) approveRefund(refund)
  }
  serviceRefunds.filter(isOver).forEach(approveServiceRefund)
})
