import { pageOf, subject } from '../core'
import { findSku, pictureOf, takeStock } from '../data/goods'
import { type GoodsOrder, goodsOrders, vrOrders } from '../data/orders'
import { refundOf, refunds } from '../data/refunds'
import type { User } from '../data/users'
import { traces, waybillOf } from '../shop/parcels'
import { cancelOrder, findOrder, ordersOf, receiveOrder, shipOrder, shownGroups, shownOrder } from '../shop/orders'

const filters: Record<string, ((order: (typeof vrOrders)[number]) => boolean) | undefined> = {
  state_new: order => order.state_desc === '待付款',
  state_pay: order => order.state_desc === '已支付',
  state_noeval: order => order.if_evaluation,
}
const states: Record<string, GoodsOrder['state'] | undefined> = { state_new: 10, state_send: 20, state_receive: 30 }

/** What the carrier has said last. */
const lastTrace = (order?: GoodsOrder) => ({ deliver_info: order?.shipped ? traces(order)[0] : '' })

const ownService = (user: User, number: string) =>
  vrOrders.find(
    ({ userId, order_id, order_sn }) => userId === user.userId && [String(order_id), order_sn].includes(number),
  )

export default subject({
  'mall member_order/order_list': ({ me, text, number, answer }) => {
    const state = states[text('state_type')]
    const groups = shownGroups(ordersOf(me).filter(order => state === undefined || order.state === state))
    const size = number('page', 10)
    const { rows, total, more } = pageOf(groups, { index: number('curpage', 1), size })
    return answer({ order_group_list: rows }, { hasmore: more, page_total: Math.ceil(total / size) })
  },
  'mall member_order/order_info': ({ me, text, refuse }) => {
    const order = findOrder(me, text('order_id'))
    if (!order) return refuse('订单不存在')
    const refund_info = refundOf(order.order_id)
    const asked = text('type') === 'edit' && refunds.find(({ refund_id }) => refund_id === refund_info?.refund_id)
    const reason_info = asked && {
      buyer_message: asked.buyer_message,
      refund_pic: asked.pic_list.map(pic => ({ pic })),
    }
    return { order_info: shownOrder(order), refund_info, ...(reason_info && { reason_info }) }
  },

  'mall member_order/order_cancel': ({ me, text, refuse }) => {
    const order = findOrder(me, text('order_id'))
    return order && !order.presale?.depositPaid && cancelOrder(order) ? '1' : refuse('订单当前状态不能取消')
  },
  'mall member_order/order_receive': ({ me, text, refuse }) => {
    const order = findOrder(me, text('order_id'))
    return order && receiveOrder(order) ? '1' : refuse('订单当前状态不能确认收货')
  },
  'mall member_order/delay_receive': ({ me, text, refuse }) => {
    const order = findOrder(me, text('order_id'))
    if (order?.state !== 30 || order.delayed) return refuse('订单只能延长收货一次')
    order.delayed = true
    return '1'
  },
  'mall member_order/search_deliver': ({ me, text, refuse }) => {
    const order = findOrder(me, text('order_id'))
    if (!order) return refuse('订单不存在')
    const deliver_info = order.shipped ? traces(order).map(({ time, context }) => `${time}&nbsp;&nbsp;${context}`) : []
    return { ...waybillOf(order), deliver_info }
  },
  'mall member_order/getExpressInfo': ({ me, text, refuse }) => {
    const order = findOrder(me, text('order_id'))
    return order ? { deliver_info: order.shipped ? traces(order) : [] } : refuse('订单不存在')
  },
  'mall member_order/getpackinfo': ({ me, text, refuse }) => {
    const order = findOrder(me, text('order_id'))
    if (!order) return refuse('订单不存在')
    return order.lines.map(({ sku, count }) => ({
      ...waybillOf(order),
      deliver_status: order.shipped ? 1 : 0,
      totalNum: count,
      extend_pack_goods: [{ goods_id: sku, goods_image: pictureOf(findSku(sku)!) }],
    }))
  },
  'mall member_order/get_current_deliver': ({ me, text }) => lastTrace(findOrder(me, text('order_id'))),
  'mall member_order/get_packcurrent_deliver': ({ me, text }) => lastTrace(findOrder(me, text('order_id'))),

  'mall member_vr_order/order_list': ({ me, text, number, answer }) => {
    const own = vrOrders.filter(order => order.userId === me.userId)
    const size = number('page', 10)
    const { rows, total, more } = pageOf(own.filter(filters[text('state_type')] ?? Boolean), {
      index: number('curpage', 1),
      size,
    })
    return answer({ order_list: rows }, { hasmore: more, page_total: Math.ceil(total / size) })
  },

  'mall member_vr_order/order_info': ({ me, text, refuse }) => {
    const order = ownService(me, text('order_id'))
    if (!order) return refuse('订单不存在')
    const refund_info = refundOf(order.order_id)
    const isUnused = order.code_list?.some(({ vr_state }) => vr_state === '0')
    const if_resend = order.state_desc === '已支付' && isUnused && !refund_info ? 1 : 0
    // a snapshot has the number of what was bought
    return { order_info: { ...order, if_resend, snapshot_id: order.goods_id }, refund_info }
  },
  'mall member_vr_order/order_cancel': ({ me, text, refuse }) => {
    const order = ownService(me, text('order_id'))
    if (order?.order_state !== '10') return refuse('订单当前状态不能取消')
    Object.assign(order, { order_state: '0', state_desc: '已取消', order_tips_time: 0 })
    takeStock([{ sku: Number(order.goods_id), count: -Number(order.goods_num) }])
    return '1'
  },

  /* ---- for tests ---- */

  /** The store sends an `order`, named by its number. */
  'POST /sandbox/ship-order': ({ text, json }) => {
    const order = goodsOrders.find(({ order_sn }) => order_sn === text('order'))
    return order && shipOrder(order) ? json({ state: order.state }) : json({ message: 'nothing to send' }, 409)
  },
})
