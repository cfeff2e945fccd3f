import { subject } from '../core'
import { groupOfOrder } from '../shop/groups'

const RUNNING = 20
const COMPLETE = 30

export default subject({
  // The payment waits until the order counts as paid; a group is complete with its last member.
  'GET /mall/pin-order/get-group-detail': ({ text, refuse }) => {
    const number = text('pin_order_sn')
    const group = groupOfOrder(number)
    if (!group) return refuse('拼团不存在')
    const status = group.state < RUNNING ? group.state : group.missing ? RUNNING : COMPLETE
    return { pin_order_sn: number, status, participant_number: group.missing }
  },
})
