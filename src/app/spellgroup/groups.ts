import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { push } from '@/utils/router'
import { askForPair } from '@/utils/services/endpoint'

/* Orders with which the user has opened or joined a group that buys together. Prices in fen. */

/** The states of an order in a group. */
export const CANCELLED = 0
export const UNPAID = 10
export const RUNNING = 20
export const COMPLETE = 30
export const FAILED = 40

const GROUP_COMPLETE = 20
const GROUP_FAILED = 30

export interface GroupOrder {
  pin_order_sn: string
  sku_id: Id
  is_virtual?: Id
  status: Id
  group_status?: Id
  product_name: string
  product_image?: string
  spec_name?: string
  number: Id
  pin_price: Id
  marking_price?: Id
  /** how many are still missing */
  participant_number?: Id
  start_time?: string
  now_time?: string
  end_time?: string
}

/** An order in the list of the user's own. */
export interface OwnGroupOrder extends GroupOrder {
  /** the order that has opened the group */
  parent_pin_order_sn: string
  pay_end_time?: string
}

export interface GroupOrdersReply extends Reply {
  details?: OwnGroupOrder[] | null
}
export const getGroupOrders = askForPair<GroupOrdersReply>('local', 'get', $api.getMyGroupList)
export const cancelGroupOrder = askForPair<Reply>('local', 'post', $api.cancelPinOrder, { hideError: true })

/** The state of an order. A group that has ended decides before the service updates the order itself. */
export function stateOf({ status, group_status }: Pick<GroupOrder, 'status' | 'group_status'>) {
  const [own, group] = [Number(status), Number(group_status)]
  if (group === GROUP_FAILED) return own === CANCELLED ? CANCELLED : FAILED
  return own === RUNNING && group === GROUP_COMPLETE ? COMPLETE : own
}

const texts: Record<number, string> = {
  [CANCELLED]: '已取消',
  [UNPAID]: '待付款',
  [RUNNING]: '进行中',
  [COMPLETE]: '拼团成功',
  [FAILED]: '拼团失败',
}
export const stateText = (state: number) => texts[state] ?? texts[CANCELLED]!

export const openGoods = ({ sku_id }: Pick<GroupOrder, 'sku_id'>) =>
  push({ path: '/app/mall/page/goodsDetail', query: { goods_id: sku_id } })

export const openOrder = ({ is_virtual, pin_order_sn }: Pick<GroupOrder, 'is_virtual' | 'pin_order_sn'>) =>
  push({
    path: `/app/mall/page/${Number(is_virtual) === 1 ? 'orderDetailVr' : 'orderDetail'}`,
    query: { order_id: pin_order_sn, pintuan: 1 },
  })
