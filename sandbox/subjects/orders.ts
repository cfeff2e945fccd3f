/*
 * Shows a user's goods and service orders and passes on the changes the user asks for. Handlers
 * find the order among those of the current user, leave it to the shop functions whether a change
 * is possible, and turn a failed one into a refusal. Requests about parcels go through `parcelOf`
 * first, so they speak of one delivery rather than the whole purchase. The route for tests finds
 * its order by number alone, without a user.
 */
import { pageOf, subject } from '../core'
import { findSku, pictureOf } from '../data/goods'
import type { GoodsOrder, MallVrOrder } from '../data/orders'
import { refunds } from '../data/refunds'
import type { User } from '../data/users'
import { COMPLETE, groupAsSeen } from '../shop/groups'
import { traces, waybillOf } from '../shop/parcels'
import { cancelServiceOrder, type ServiceOrder, serviceOrdersOf, shownService } from '../shop/serviceOrders'
import {
  cancelOrder,
  delayOrder,
  deliveriesOf,
  findOrder,
  orderOf,
  ordersOf,
  receiveOrder,
  shipOrder,
} from '../shop/orders'
import { orderOfRequest } from '../shop/refunds'
import { refundOf } from '../shop/requests'
import { shownGroups, shownOrder } from '../shop/shownOrders'

/**
 * Filters for service orders by `state_type`. A missing entry is allowed, and the list then shows
 * all orders.
 */
const filters: Record<string, ((order: MallVrOrder) => boolean) | undefined> = {
  state_new: order => order.state_desc === '待付款',
  state_pay: order => order.state_desc === '已支付',
  state_noeval: order => order.if_evaluation,
}
/**
 * The same for goods orders, whose states are numbers.
 */
const states: Record<string, GoodsOrder['state'] | undefined> = { state_new: 10, state_send: 20, state_receive: 30 }

/** What is or was on its way to the buyer: of a purchase in periods, what was sent last. */
function parcelOf(user: User, number: string) {
  const order = findOrder(user, number)
  // The last shipped delivery is used, which needs `deliveriesOf` to list them in the order of
  // sending. If none has been sent, the order itself stands in, and callers must check `shipped`
  // before asking for traces.
  return order && (deliveriesOf(order).findLast(({ shipped }) => shipped) ?? order)
}
/** What the carrier has said last. */
const lastTrace = (order?: GoodsOrder) => ({ deliver_info: order?.shipped ? traces(order)[0] : '' })

/**
 * Accepts either the id or the order number; the id is made a string, as the request brings text.
 */
const ownService = (user: User, number: string) =>
  serviceOrdersOf(user).find(({ order_id, order_sn }) => [String(order_id), order_sn].includes(number))

/** Who has bought together, once enough people have. */
function groupOf({ group, order_sn }: GoodsOrder | ServiceOrder, user: User) {
  // An order outside a group leaves `found` without a status, so it takes the same way out as a
  // group that is not complete.
  const found = group && groupAsSeen(order_sn, user)
  if (found?.status !== COMPLETE) return {}
  const order_list = found.group_members
  return { pin_order_sn: order_sn, pintuan_info: { pin_count: order_list.length, order_list } }
}

export default subject({
  'mall member_order/order_list': ({ me, text, number, answer }) => {
    const state = states[text('state_type')]
    // Orders are grouped before paging, so pages and totals count groups and not single orders.
    const groups = shownGroups(ordersOf(me).filter(order => state === undefined || order.state === state))
    // `page` is the number of rows on a page, while `curpage` says which page is wanted. With 23
    // groups and a size of 10, `page_total` is 3.
    const size = number('page', 10)
    const { rows, total, more } = pageOf(groups, { index: number('curpage', 1), size })
    return answer({ order_group_list: rows }, { hasmore: more, page_total: Math.ceil(total / size) })
  },
  'mall member_order/order_info': ({ me, text, refuse }) => {
    const order = findOrder(me, text('order_id'))
    if (!order) return refuse('订单不存在')
    const refund_info = refundOf(order.order_id)
    // The request is looked up only for `type=edit`. Otherwise this is false, and spreading it
    // below adds nothing.
    const asked = text('type') === 'edit' && refunds.find(({ refund_id }) => refund_id === refund_info?.refund_id)
    // The group's fields are spread last and win over equal names from the shown order.
    const order_info = { ...shownOrder(order), ...groupOf(order, me) }
    return { order_info, refund_info, ...(asked && orderOfRequest(asked, order_info)) }
  },

  'mall member_order/order_cancel': ({ me, text, refuse }) => {
    const order = findOrder(me, text('order_id'))
    // Once the deposit of a presale is paid, the user can't cancel. `cancelOrder` stands last
    // because it acts as well as answers, and must not run if an earlier check fails.
    return order && !order.presale?.depositPaid && cancelOrder(order) ? '1' : refuse('订单当前状态不能取消')
  },
  'mall member_order/order_receive': ({ me, text, refuse }) => {
    const order = findOrder(me, text('order_id'))
    return order && receiveOrder(order) ? '1' : refuse('订单当前状态不能确认收货')
  },
  'mall member_order/delay_receive': ({ me, text, refuse }) => {
    const order = findOrder(me, text('order_id'))
    return order && delayOrder(order) ? '1' : refuse('订单只能延长收货一次')
  },
  'mall member_order/search_deliver': ({ me, text, refuse }) => {
    const order = parcelOf(me, text('order_id'))
    if (!order) return refuse('订单不存在')
    // Each trace becomes one string with HTML spaces between time and text, whereas
    // `getExpressInfo` returns the traces as objects.
    const deliver_info = order.shipped ? traces(order).map(({ time, context }) => `${time}&nbsp;&nbsp;${context}`) : []
    return { ...waybillOf(order), deliver_info }
  },
  'mall member_order/getExpressInfo': ({ me, text, refuse }) => {
    const order = parcelOf(me, text('order_id'))
    return order ? { deliver_info: order.shipped ? traces(order) : [] } : refuse('订单不存在')
  },
  'mall member_order/getpackinfo': ({ me, text, refuse }) => {
    const order = parcelOf(me, text('order_id'))
    if (!order) return refuse('订单不存在')
    // One entry per order line, so a parcel with two products repeats its waybill. Each sku must
    // still be found among the goods, or there is no picture to take.
    return order.lines.map(({ sku, count }) => ({
      ...waybillOf(order),
      deliver_status: order.shipped ? 1 : 0,
      totalNum: count,
      extend_pack_goods: [{ goods_id: sku, goods_image: pictureOf(findSku(sku)!) }],
    }))
  },
  'mall member_order/get_current_deliver': ({ me, text }) => lastTrace(parcelOf(me, text('order_id'))),
  'mall member_order/get_packcurrent_deliver': ({ me, text }) => lastTrace(parcelOf(me, text('order_id'))),

  'mall member_vr_order/order_list': ({ me, text, number, answer }) => {
    // `Boolean` as the fallback keeps every order, since objects are truthy.
    const wanted = serviceOrdersOf(me).filter(filters[text('state_type')] ?? Boolean)
    const size = number('page', 10)
    const { rows, total, more } = pageOf(wanted, { index: number('curpage', 1), size })
    return answer({ order_list: rows.map(shownService) }, { hasmore: more, page_total: Math.ceil(total / size) })
  },

  'mall member_vr_order/order_info': ({ me, text, refuse }) => {
    const order = ownService(me, text('order_id'))
    if (!order) return refuse('订单不存在')
    const refund_info = refundOf(order.order_id)
    // a snapshot has the number of what was bought
    const order_info = { ...shownService(order), ...groupOf(order, me), snapshot_id: order.goods_id }
    return { order_info, refund_info }
  },
  'mall member_vr_order/order_cancel': ({ me, text, refuse }) => {
    const order = ownService(me, text('order_id'))
    // The shop function runs only for an order the user owns, and its result decides between `1`
    // and the refusal.
    return order && cancelServiceOrder(order) ? '1' : refuse('订单当前状态不能取消')
  },

  /* ---- for tests ---- */

  /** The store sends an `order`, named by its number. */
  'POST /sandbox/ship-order': ({ text, json }) => {
    // An unknown number and an order that can't be shipped both end in status 409. After shipping,
    // the order is looked up again to report its new state.
    const order = orderOf(text('order'))
    return order && shipOrder(order)
      ? json({ state: orderOf(text('order'))!.state })
      : json({ message: 'nothing to send' }, 409)
  },
})
