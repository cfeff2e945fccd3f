import type { VipOrder } from '@/store/types'

const REFUNDED = 0
const ACTIVE = 20
const FINISHED = 40

const states: Record<number, { text: string; refund?: string } | undefined> = {
  [REFUNDED]: { text: '已取消', refund: '本订单已退款' },
  [ACTIVE]: { text: '生效中' },
  [FINISHED]: { text: '已完成', refund: '已超7天无法退款' },
}

/** The state of a bought card, and whether it was or can still be refunded. */
export function stateOf({ order_state = -1, is_expiry }: VipOrder) {
  const state = states[order_state]
  return {
    text: is_expiry ? '已过期' : (state?.text ?? ''),
    refund: state?.refund ?? '',
    isActive: order_state === ACTIVE,
  }
}
