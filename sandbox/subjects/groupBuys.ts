import { subject } from '../core'
import { goodsOrders } from '../data/orders'
import { groupBuys, openGroups } from '../data/promotions'

const RUNNING = 20
const COMPLETE = 30

export default subject({
  // The payment waits until the order counts as paid; a group is complete with its last member.
  'GET /mall/pin-order/get-group-detail': ({ text, refuse }) => {
    const order = goodsOrders.find(({ order_sn, group }) => group && order_sn === text('pin_order_sn'))
    if (!order) return refuse('拼团不存在')
    const { gid, joined } = order.group!
    const head = joined || order.order_sn
    const others = goodsOrders.filter(other => other.group?.joined === head && other.state >= RUNNING).length
    const open = openGroups.find(({ pin_order_sn }) => pin_order_sn === joined)
    const missing = (open?.missing ?? groupBuys.find(group => group.gid === gid)!.people - 1) - others
    const status = order.state < RUNNING ? order.state : missing > 0 ? RUNNING : COMPLETE
    return { pin_order_sn: order.order_sn, status, participant_number: Math.max(0, missing) }
  },
})
