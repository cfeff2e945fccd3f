import { pageOf, subject } from '../core'
import { vrOrders } from '../data/orders'

const filters: Record<string, ((order: (typeof vrOrders)[number]) => boolean) | undefined> = {
  state_new: order => order.state_desc === '待付款',
  state_pay: order => order.state_desc === '已支付',
  state_noeval: order => order.if_evaluation,
}

export default subject({
  'mall member_vr_order/order_list': ({ me, text, number, answer }) => {
    const own = vrOrders.filter(order => order.userId === me.userId)
    const size = number('page', 10)
    const { rows, total, more } = pageOf(own.filter(filters[text('state_type')] ?? Boolean), {
      index: number('curpage', 1),
      size,
    })
    return answer({ order_list: rows }, { hasmore: more, page_total: Math.ceil(total / size) })
  },
})
