import { pageOf, subject } from '../core'
import { type GoodsOrder, goodsOrders, vrOrders } from '../data/orders'
import { refundOf } from '../data/refunds'
import { findOrder, ordersOf, shipOrder, shownGroups, shownOrder } from '../shop/orders'

const filters: Record<string, ((order: (typeof vrOrders)[number]) => boolean) | undefined> = {
  state_new: order => order.state_desc === '待付款',
  state_pay: order => order.state_desc === '已支付',
  state_noeval: order => order.if_evaluation,
}
const states: Record<string, GoodsOrder['state'] | undefined> = { state_new: 10, state_send: 20, state_receive: 30 }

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
    return order ? { order_info: shownOrder(order), refund_info: refundOf(order.order_id) } : refuse('订单不存在')
  },

  'mall member_vr_order/order_list': ({ me, text, number, answer }) => {
    const own = vrOrders.filter(order => order.userId === me.userId)
    const size = number('page', 10)
    const { rows, total, more } = pageOf(own.filter(filters[text('state_type')] ?? Boolean), {
      index: number('curpage', 1),
      size,
    })
    return answer({ order_list: rows }, { hasmore: more, page_total: Math.ceil(total / size) })
  },

  /* ---- for tests ---- */

  /** The store sends an `order`, named by its number. */
  'POST /sandbox/ship-order': ({ text, json }) => {
    const order = goodsOrders.find(({ order_sn }) => order_sn === text('order'))
    return order && shipOrder(order) ? json({ state: order.state }) : json({ message: 'nothing to send' }, 409)
  },
})
