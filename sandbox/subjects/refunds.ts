/*
 * Takes in, changes, withdraws and shows the refund requests of goods orders and services, and
 * lets tests approve them. Most routes first call a helper that finds the record by its number and
 * its owner and throws the refusal, so what follows works on a record of `me`. Amounts are
 * compared as whole hundredths of a yuan and turned to text by `yuan` when stored or shown.
 * Creating, approving and entering a new state are left to the shop and data modules.
 */
import { type Call, pageOf, readTime, subject, time } from '../core'
import { carriers } from '../data/carriers'
import { localRefunds } from '../data/localRefunds'
import type { GoodsOrder } from '../data/orders'
import { enterRefund, enterServiceRefund, type Refund, refundReasons, refunds, serviceRefunds } from '../data/refunds'
import type { User } from '../data/users'
import { leftOf } from '../payments'
import { approveLocalRefund } from '../shop/localRefunds'
import { canRefundAll, findOrder, leftOfLine, wholeOf } from '../shop/orders'
import { yuan } from '../shop/records'
import { approveRefund, approveServiceRefund, requestRefund, requestServiceRefund } from '../shop/refunds'
import { requestOfLine } from '../shop/requests'
import { canRefundService, isCard, refundable, serviceOrders } from '../shop/serviceOrders'
import { shownOrder } from '../shop/shownOrders'

const reasonText = (id: string) => refundReasons.find(({ reason_id }) => reason_id === id)?.reason_info ?? '其他'

/**
 * Throws instead of returning the refusal, so callers can use the result without a check. An order
 * below state 20 gets the same answer as one that does not exist.
 */
function ownOrder({ me, text, refuse }: Call) {
  const order = findOrder(me, text('order_id'))
  if (!order || order.state < 20) throw refuse('订单不存在，或当前状态不能申请退款')
  return order
}
function wantedLine(order: GoodsOrder, { number, refuse }: Call) {
  const line = order.lines.find(({ rec_id }) => rec_id === number('order_goods_id'))
  if (!line) throw refuse('商品不存在')
  return line
}
/**
 * Refunds and returns are the same records, and the routes for returns only name the number
 * `return_id`. The number is compared as text, the form in which it arrives.
 */
function ownRefund({ me, text, refuse }: Call, name = 'refund_id') {
  const refund = refunds.find(({ refund_id, userId }) => String(refund_id) === text(name) && userId === me.userId)
  if (!refund) throw refuse('售后申请不存在')
  return refund
}
function ownServiceRefund({ me, text, refuse }: Call) {
  const refund = serviceRefunds.find(({ refund_sn, userId }) => refund_sn === text('refund_sn') && userId === me.userId)
  if (!refund) throw refuse('售后申请不存在')
  return refund
}

/** A service whose money the buyer can ask back now. Only two health cards a year can be given back. */
function refundableService({ me, text, refuse, json }: Call, name: 'order_id' | 'order_sn' = 'order_id') {
  // `name` says which number the request carries. The id may be numeric, so it is made text before
  // comparing.
  const order = serviceOrders.find(order => order.userId === me.userId && String(order[name]) === text(name))
  if (!order) throw refuse('订单不存在')
  if (!canRefundService(order)) throw refuse('当前状态不能申请退款')
  // Earlier refunds count only when the order is a card. With two of them in the past year a third
  // is refused, while for a plain service the list stays empty and the limit never applies.
  const former = isCard(order) ? cardRefundsOf(me) : []
  const error = '一年内只能退两次卡'
  // the earlier refunds stand beside the code, which no other refusal of the mall does
  if (former.length > 1) throw json({ code: 400, message: error, datas: { error }, data: former })
  return order
}
/**
 * Only requests in state 2 count, so open ones (1) and withdrawn ones (4) use up nothing. The
 * amounts go from text in yuan to whole hundredths: '198.00' becomes 19800.
 */
const cardRefundsOf = ({ userId }: User) =>
  serviceRefunds
    .filter(({ userId: owner, order_id, state, steps }) => {
      const order = serviceOrders.find(order => order.order_id === order_id)
      // The first step is the latest, so the year is counted back from now to the last change of
      // the request, not to the day it was made.
      const isRecent = readTime(steps[0]!.time) > time().subtract(1, 'year').valueOf()
      return owner === userId && state === 2 && isRecent && order && isCard(order)
    })
    .map(({ steps, goods_name, refund_amount }) => ({
      refund_time: steps[0]!.time,
      card_name: goods_name,
      refund_amount: Math.round(Number(refund_amount) * 100),
    }))

const pictures = ({ body }: Call) => (Array.isArray(body.refund_pic) ? (body.refund_pic as string[]) : [])
/**
 * Throws when the explanation is missing. Callers evaluate it among the arguments, so nothing has
 * been stored or changed by then.
 */
function explained(call: Call) {
  const buyer_message = call.text('buyer_message')
  if (!buyer_message) throw call.refuse('请填写退款/退货说明')
  return { buyer_message, pic_list: pictures(call) }
}

function listed({ me, number, answer }: Call, type: Refund['refund_type'], name: string) {
  const own = refunds.filter(({ userId, refund_type }) => userId === me.userId && refund_type === type).reverse()
  // `page` is the size here and `curpage` the number of the page. With 25 requests and a size of
  // 10, `page_total` is 3.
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
    return { order: { ...shown, cycle_num: order.periods?.deliveries.length }, goods, reason_list: refundReasons }
  },
  'mall member_refund/refund_all_form': call => {
    const order = ownOrder(call)
    const shown = shownOrder(order)
    const cycle = { cycle_num: order.periods?.deliveries.length, allow_refund_amount: yuan(leftOf(order.order_sn)) }
    return { goods_list: shown.goods_list, order: { ...shown, ...cycle } }
  },
  'mall member_refund/refund_post': call => {
    const order = ownOrder(call)
    const line = wantedLine(order, call)
    // One request for each line, whatever amount it asked for.
    if (requestOfLine(order.order_id, line.rec_id)) return call.refuse('该商品已有售后申请')
    // Rounding removes the floating point error: 19.99 times 100 would otherwise fall just short
    // of 1999.
    const amount = Math.round(call.number('refund_amount') * 100)
    // Two limits hold at once: what is left of this line and what is left of the whole payment,
    // which a delivery shares with its purchase. With 5000 left of the line but 3000 of the
    // payment, 3000 is the most.
    const most = Math.min(leftOfLine(order, line), leftOf(wholeOf(order).order_sn))
    // Written as a negation so that NaN is refused too, which `amount <= 0` would let through.
    if (!(amount > 0) || amount > most) return call.refuse(`退款金额不能高于${yuan(most)}元`)
    // A line is given back with all its pieces or not at all.
    if (call.number('goods_num') !== line.count) return call.refuse('退货数量有误')
    // Type 2 sends the goods back and needs an order in state 40 or later. Any other value counts
    // as 1, money only.
    const refund_type = call.number('refund_type') === 2 ? 2 : 1
    if (refund_type === 2 && order.state < 40) return call.refuse('确认收货后才能退货')
    const reason_info = reasonText(call.text('reason_id'))
    requestRefund(order, [line], { refund_type, refund_amount: yuan(amount), reason_info, ...explained(call) })
    return '1'
  },
  'mall member_refund/refund_all_post': call => {
    const order = ownOrder(call)
    // Past state 20 the goods are on their way, and each line has to be asked back by itself.
    if (order.state !== 20) return call.refuse('订单已发货，请按商品申请售后')
    if (!canRefundAll(order)) return call.refuse(order.group ? '拼团中的订单请先退出拼团' : '该订单已有售后申请')
    // The amount comes from the payment and not from the request, so whatever was already given
    // back is left out.
    const refund_amount = yuan(leftOf(order.order_sn))
    const reason_info = '取消订单,全部退款'
    requestRefund(order, order.lines, { refund_type: 1, refund_amount, reason_info, ...explained(call) })
    return '1'
  },
  'mall member_refund/refund_edit': call => {
    const refund = ownRefund(call)
    if (refund.state !== 10) return call.refuse('商家已审核，不能修改申请')
    // An empty `reason_info` makes the last argument an empty string, which `Object.assign`
    // ignores, so the old reason stays.
    Object.assign(refund, explained(call), call.text('reason_info') && { reason_info: call.text('reason_info') })
    return '1'
  },
  'mall member_refund/refund_cancel': call => {
    const refund = ownRefund(call)
    // Withdrawing is possible in states 10 and 11 only, and only while `admin_state_v` is still 1.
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
    // The fields of the first line lie over those of the refund, so they win where names are
    // equal. Steps run from latest to earliest, and the last one gives the time of the request.
    return { return_info: { ...refund, ...first, add_time: refund.steps.at(-1)?.time }, pic_list: refund.pic_list }
  },
  'mall member_return/ship_form': call => {
    // Called only for its refusal when the return is unknown or belongs to someone else.
    ownRefund(call, 'return_id')
    return { express_list: carriers.map(({ id, name }) => ({ express_id: id, express_name: name })) }
  },
  'mall member_return/ship_post': call => {
    const refund = ownRefund(call, 'return_id')
    const carrier = carriers.find(({ id }) => id === call.number('express_id'))
    // Only a return in state 11 waits for its parcel. Entering 12 below means that the details
    // cannot be sent twice.
    if (refund.state !== 11) return call.refuse('当前状态不能填写退货信息')
    if (!carrier || !call.text('invoice_no')) return call.refuse('请填写快递单号')
    Object.assign(refund, { express_name: carrier.name, invoice_no: call.text('invoice_no') })
    enterRefund(refund, 12)
    return '1'
  },

  /* ---- services and cards ---- */

  'mall member_vr_refund/refund_all_form': call => {
    const order = refundableService(call)
    const amount = yuan(refundable(order))
    const shown = { ...order, order_amount: amount, allow_refund_amount: amount }
    return call.answer({ goods_list: [order], order: shown }, { create_time: order.add_time })
  },
  'mall member_vr_refund/refund_all_post': call => {
    requestServiceRefund(refundableService(call), '取消订单,全部退款')
    return '1'
  },
  'POST /customer-api/vip/vr-refund/create': call => {
    // Here the buyer's words become the reason itself, whereas the mall's route stores a fixed
    // one.
    if (!call.text('buyer_message')) return call.refuse('请填写退款原因')
    requestServiceRefund(refundableService(call, 'order_sn'), call.text('buyer_message'))
    return null
  },
  'mall member_vr_refund/list': ({ me, number, answer }) => {
    const own = serviceRefunds.filter(({ userId }) => userId === me.userId).reverse()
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
    // An order can have several requests under its number, so the last one is taken. If it has
    // nothing to agree to, the search goes on among services and then local orders, and ends in a
    // 409.
    const refund = refunds.findLast(named)
    if (refund && approveRefund(refund)) return json({ state: refund.state })
    const service = serviceRefunds.findLast(named)
    if (service?.state === 1) return json({ state: approveServiceRefund(service).state })
    const local = localRefunds.findLast(named)
    if (local && approveLocalRefund(local)) return json({ state: local.status })
    return json({ message: 'no such request, or nothing to agree to' }, 409)
  },
})
