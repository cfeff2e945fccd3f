import { type LocalRefund, localRefundState } from '@/domain/afterSale/localRefunds'
import { returnsGoods } from '@/domain/afterSale/refundType'
import type { IconName } from '@/components/control/AppIcon.vue'

const looks: Record<number, { icon: IconName; colour: string } | undefined> = {
  [localRefundState.IN_REVIEW]: { icon: 'clock', colour: 'var(--brand-deep)' },
  [localRefundState.CLOSED]: { icon: 'close-circle', colour: 'var(--text-3)' },
  [localRefundState.REFUNDED]: { icon: 'check-circle', colour: 'var(--health)' },
  [localRefundState.AWAITS_GOODS]: { icon: 'truck', colour: 'var(--brand-deep)' },
  [localRefundState.GOODS_SENT]: { icon: 'clock', colour: 'var(--brand-deep)' },
}

/** Who has to act, and within which time. */
function noteOf({ status, refundtype }: LocalRefund) {
  const isReturn = returnsGoods(refundtype)
  if (Number(status) === localRefundState.IN_REVIEW)
    return isReturn ? '商家需在##内审核，超时未处理，系统会审核通过' : '商家需在##内审核，超时自动退款'
  return Number(status) === localRefundState.AWAITS_GOODS && isReturn ? '买家需在##内退货，超时将取消申请' : undefined
}

/** How a request looks at the head of its page, and what it waits for. */
export const lookOf = (refund: LocalRefund) => ({ ...looks[Number(refund.status)], note: noteOf(refund) })
