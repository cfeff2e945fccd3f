import type { IconName } from '@/components/control/AppIcon.vue'
import type { MallRefund } from '@/domain/afterSale/mallRefunds'
import type { Id } from '@/utils/wire'

const [WAITS, DONE, FAILED] = ['var(--brand-deep)', 'var(--health)', 'var(--text-3)']
const states: Record<number, { icon: IconName; colour: string; note?: string } | undefined> = {
  10: { icon: 'clock', colour: WAITS, note: '商家还有##审核，超时不处理，系统自动审核通过' },
  11: { icon: 'truck', colour: WAITS, note: '买家还有##上传退货信息，超时不处理，系统自动审核通过' },
  12: { icon: 'clock', colour: WAITS, note: '商家还有##确认收货，超时不处理，系统自动审核通过' },
  20: { icon: 'refund', colour: WAITS },
  30: { icon: 'check-circle', colour: DONE },
  31: { icon: 'close-circle', colour: FAILED },
  40: { icon: 'warning', colour: WAITS },
  41: { icon: 'warning', colour: WAITS },
  50: { icon: 'warning', colour: WAITS },
  51: { icon: 'close-circle', colour: FAILED },
}

/** How a request looks at the head of its page, and what it waits for. */
export const stateOf = ({ state, state_text, state_deadline, state_tips }: MallRefund) => ({
  ...states[Number(state)],
  title: state_text || '–',
  deadline: state_deadline,
  tips: state_tips,
})

/** The address of the form that changes a request. */
export function editQuery({ order_id: orderId, is_head, order_state, goods_list }: MallRefund, returnId: Id) {
  if (Number(is_head) !== 1) return { orderId, returnId }
  return Number(order_state) === 20
    ? { orderId, returnId, periodHead: 1 }
    : { orderId, returnId, periodHead: 2, order_goods_id: goods_list?.[0]?.rec_id }
}
