import { now, pageOf, subject } from '../core'
import { findLocalOrder, localOrders, localOrdersOf, moveLocalOrder } from '../data/localOrders'
import { commitFlashOrder } from '../shop/flashOrders'

const FLASH_SALE = 9

export default subject({
  'GET /order-api/mirtDj/QueryMirtDjOrderList': ({ me, number, answer }) => {
    const state = number('state')
    const own = localOrdersOf(me)
      .map(({ orderListInfo }) => orderListInfo)
      .filter(order => !state || order.state === state)
    const { rows, total, more } = pageOf(own, { index: number('pageIndex', 1), size: number('pageSize', 10) })
    return answer(rows, { total, hasMore: more })
  },

  // Its parts stand beside the data.
  'GET /order-api/mirtDj/QueryMirtDjOrderDetail': ({ me, text, answer, refuse }) => {
    const order = findLocalOrder(me, text('orderSn') || text('orderId'))
    if (!order) return refuse('订单不存在')
    const remainSeconds = Math.max(0, Math.ceil(((order.until ?? 0) - now()) / 1000))
    return answer(null, { ...order, userId: undefined, until: undefined, remainSeconds })
  },

  // Orders of shops and of flash sales come here.
  'POST /order-api/order/docommit': call => {
    const { order_type } = (call.body.order ?? {}) as { order_type?: unknown }
    return Number(order_type) === FLASH_SALE ? commitFlashOrder(call) : call.refuse('商品不存在')
  },

  /* ---- for tests ---- */

  /** What the shop, the rider or the buyer does next with an `order`. */
  'POST /sandbox/next-local-state': ({ text, json }) => {
    const order = localOrders.find(({ orderListInfo }) => orderListInfo.orderNo === text('order'))
    return order && moveLocalOrder(order)
      ? json({ state: order.orderListInfo.state })
      : json({ message: 'no such order, or nothing left to do' }, 409)
  },
})
