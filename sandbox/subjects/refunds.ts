import { type Call, pageOf, subject } from '../core'
import { carriers } from '../data/carriers'
import { approveLocalRefund, localRefunds } from '../data/localRefunds'
import { type GoodsOrder, vrOrders } from '../data/orders'
import {
  approveRefund,
  approveServiceRefund,
  currentRefunds,
  currentServiceRefunds,
  enterRefund,
  enterServiceRefund,
  type Refund,
  refundOf,
  refundReasons,
  refunds,
  requestRefund,
  requestServiceRefund,
  serviceRefunds,
} from '../data/refunds'
import { yuan } from '../shop/records'
import { findOrder, shownOrder } from '../shop/orders'

const reasonText = (id: string) => refundReasons.find(({ reason_id }) => reason_id === id)?.reason_info ?? '其他'

function ownOrder({ me, text, refuse }: Call) {
  const order = findOrder(me, text('order_id'))
  if (!order || order.state < 20) throw refuse('订单不存在，或当前状态不能申请退款')
  return order
}
function freeOrder(call: Call) {
  const order = ownOrder(call)
  if (refundOf(order.order_id)) throw call.refuse('该订单已有进行中的售后申请')
  return order
}
function wantedLine(order: GoodsOrder, { number, refuse }: Call) {
  const line = order.lines.find(({ rec_id }) => rec_id === number('order_goods_id'))
  if (!line) throw refuse('商品不存在')
  return line
}
function ownRefund({ me, text, refuse }: Call, name = 'refund_id') {
  const refund = currentRefunds().find(
    ({ refund_id, userId }) => String(refund_id) === text(name) && userId === me.userId,
  )
  if (!refund) throw refuse('售后申请不存在')
  return refund
}
function ownServiceRefund({ me, text, refuse }: Call) {
  const refund = currentServiceRefunds().find(
    ({ refund_sn, userId }) => refund_sn === text('refund_sn') && userId === me.userId,
  )
  if (!refund) throw refuse('售后申请不存在')
  return refund
}

const pictures = ({ body }: Call) => (Array.isArray(body.refund_pic) ? (body.refund_pic as string[]) : [])
function explained(call: Call) {
  const buyer_message = call.text('buyer_message')
  if (!buyer_message) throw call.refuse('请填写退款/退货说明')
  return { buyer_message, pic_list: pictures(call) }
}

function listed({ me, number, answer }: Call, type: Refund['refund_type'], name: string) {
  const own = currentRefunds()
    .filter(({ userId, refund_type }) => userId === me.userId && refund_type === type)
    .reverse()
  const size = number('page', 10)
  const { rows, total, more } = pageOf(own, { index: number('curpage', 1), size })
  return answer({ [name]: rows }, { hasmore: more, page_total: Math.ceil(total / size) })
}

export default subject({
  /* ---- goods ---- */

  'mall member_refund/refund_form': call => {
    const order = ownOrder(call)
    const line = wantedLine(order, call)
    const shown = shownOrder(order)
    const goods = shown.goods_list.find(({ rec_id }) => rec_id === line.rec_id)
    return { order: { ...shown, cycle_num: order.periods?.count }, goods, reason_list: refundReasons }
  },
  'mall member_refund/refund_all_form': call => {
    const order = ownOrder(call)
    const shown = shownOrder(order)
    const cycle = { cycle_num: order.periods?.count, allow_refund_amount: yuan(order.amount) }
    return { goods_list: shown.goods_list, order: { ...shown, ...cycle } }
  },
  'mall member_refund/refund_post': call => {
    const order = freeOrder(call)
    const line = wantedLine(order, call)
    const amount = Math.round(call.number('refund_amount') * 100)
    if (!(amount > 0) || amount > line.total) return call.refuse(`退款金额不能高于${yuan(line.total)}元`)
    if (call.number('goods_num') !== line.count) return call.refuse('退货数量有误')
    const refund_type = call.number('refund_type') === 2 ? 2 : 1
    if (refund_type === 2 && order.state < 40) return call.refuse('确认收货后才能退货')
    const reason_info = reasonText(call.text('reason_id'))
    requestRefund(order, [line], { refund_type, refund_amount: yuan(amount), reason_info, ...explained(call) })
    return '1'
  },
  'mall member_refund/refund_all_post': call => {
    const order = freeOrder(call)
    if (order.state !== 20) return call.refuse('订单已发货，请按商品申请售后')
    const reason_info = '取消订单,全部退款'
    requestRefund(order, order.lines, {
      refund_type: 1,
      refund_amount: yuan(order.amount),
      reason_info,
      ...explained(call),
    })
    return '1'
  },
  'mall member_refund/refund_edit': call => {
    const refund = ownRefund(call)
    if (refund.state !== 10) return call.refuse('商家已审核，不能修改申请')
    Object.assign(refund, explained(call), call.text('reason_info') && { reason_info: call.text('reason_info') })
    return '1'
  },
  'mall member_refund/refund_cancel': call => {
    const refund = ownRefund(call)
    if (refund.admin_state_v !== 1 || ![10, 11].includes(refund.state)) return call.refuse('当前状态不能取消退款')
    enterRefund(refund, 51)
    return '1'
  },
  'mall member_refund/get_refund_list': call => listed(call, 1, 'refund_list'),
  'mall member_return/get_return_list': call => listed(call, 2, 'return_list'),
  'mall member_refund/get_refund_info': call => {
    const refund = ownRefund(call)
    return { refund, pic_list: refund.pic_list }
  },
  'mall member_return/get_return_info': call => {
    const refund = ownRefund(call, 'return_id')
    const [first] = refund.goods_list
    return { return_info: { ...refund, ...first, add_time: refund.steps.at(-1)?.time }, pic_list: refund.pic_list }
  },
  'mall member_return/ship_form': call => {
    ownRefund(call, 'return_id')
    return { express_list: carriers.map(({ id, name }) => ({ express_id: id, express_name: name })) }
  },
  'mall member_return/ship_post': call => {
    const refund = ownRefund(call, 'return_id')
    const carrier = carriers.find(({ id }) => id === call.number('express_id'))
    if (refund.state !== 11) return call.refuse('当前状态不能填写退货信息')
    if (!carrier || !call.text('invoice_no')) return call.refuse('请填写快递单号')
    Object.assign(refund, { express_name: carrier.name, invoice_no: call.text('invoice_no') })
    enterRefund(refund, 12)
    return '1'
  },

  /* ---- services and cards ---- */

  'mall member_vr_refund/refund_all_form': ({ me, text, refuse, answer }) => {
    const order = vrOrders.find(({ order_id, userId }) => String(order_id) === text('order_id') && userId === me.userId)
    if (!order) return refuse('订单不存在')
    if (refundOf(order.order_id)) return refuse('该订单已有进行中的退款申请')
    if (order.state_desc !== '已支付') return refuse('当前状态不能申请退款')
    const allow_refund_amount = order.order_amount
    return answer({ goods_list: [order], order: { ...order, allow_refund_amount } }, { create_time: order.add_time })
  },
  'mall member_vr_refund/refund_all_post': ({ me, text, refuse }) => {
    const order = vrOrders.find(({ order_id, userId }) => String(order_id) === text('order_id') && userId === me.userId)
    if (!order || order.state_desc !== '已支付' || refundOf(order.order_id)) return refuse('当前状态不能申请退款')
    requestServiceRefund(order, '取消订单,全部退款')
    return '1'
  },
  'POST /customer-api/vip/vr-refund/create': ({ me, text, refuse }) => {
    const number = text('order_sn')
    const order = vrOrders.find(
      ({ userId, order_sn, erp_order_sn }) =>
        userId === me.userId && number && [order_sn, erp_order_sn].includes(number),
    )
    if (!text('buyer_message')) return refuse('请填写退款原因')
    if (!order || refundOf(order.order_id)) return refuse('当前状态不能申请退款')
    requestServiceRefund(order, text('buyer_message'))
    return null
  },
  'mall member_vr_refund/list': ({ me, number, answer }) => {
    const own = currentServiceRefunds()
      .filter(({ userId }) => userId === me.userId)
      .reverse()
    const { rows, more } = pageOf(own, { index: number('curpage', 1), size: number('page', 10) })
    return answer(rows, { hasmore: more })
  },
  'mall member_vr_refund/detail': ownServiceRefund,
  'mall member_vr_refund/cancel': call => {
    const refund = ownServiceRefund(call)
    if (refund.state !== 1) return call.refuse('当前状态不能取消退款')
    enterServiceRefund(refund, 4)
    return '1'
  },

  /* ---- for tests ---- */

  /** The store, or else the platform, agrees to a `refund`, named by its number or that of its order. */
  'POST /sandbox/approve-refund': ({ text, json }) => {
    const named = (refund: { refund_sn: string; order_sn: string }) =>
      [refund.refund_sn, refund.order_sn].includes(text('refund'))
    const refund = refunds.findLast(named)
    if (refund && approveRefund(refund)) return json({ state: refund.state })
    const service = serviceRefunds.findLast(named)
    if (service?.state === 1) return json({ state: approveServiceRefund(service).state })
    const local = localRefunds.findLast(named)
    if (local && approveLocalRefund(local)) return json({ state: local.status })
    return json({ message: 'no such request, or nothing to agree to' }, 409)
  },
})
