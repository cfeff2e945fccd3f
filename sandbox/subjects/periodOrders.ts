/*
 * Lists the signed-in user's orders that have `periods`, latest first, each flattened into one
 * record with its goods, state text, delivery count and payment deadline.
 */
import { subject, time, timeText } from '../core'
import { findSku, fullName, pictureOf, specText } from '../data/goods'
import { type GoodsOrder, goodsOrders } from '../data/orders'
import { payUntil } from '../shop/orders'

const states: Record<GoodsOrder['state'], string> = {
  0: '已取消',
  10: '待付款',
  20: '待发货',
  30: '待收货',
  40: '已完成',
}

function record(order: GoodsOrder) {
  // Only the first line is shown. The order must have a line with a known sku, and `periods`,
  // which the list's filter ensures.
  const line = order.lines[0]!
  const sku = findSku(line.sku)!
  return {
    order_id: order.order_id,
    pay_sn: order.pay_sn,
    erp_order_sn: order.order_sn,
    order_state: order.state,
    order_state_desc: states[order.state],
    goods_image: pictureOf(sku),
    goods_name: fullName(sku),
    goods_spec: specText(sku),
    cycle_price: line.price,
    goods_num: line.count,
    cycle_num: order.periods!.deliveries.length,
    order_amount: order.amount,
    server_date_time: timeText(),
    order_end_pay_datetime: timeText(time(payUntil(order))),
  }
}

export default subject({
  'POST /mall/cycle_order/list': ({ me, page }) => {
    // The filter makes a new array, so sorting leaves the shared goodsOrders in place.
    const own = goodsOrders
      .filter(({ userId, periods }) => userId === me.userId && periods)
      .sort((a, b) => b.created - a.created)
    return page(own).rows.map(record)
  },
})
