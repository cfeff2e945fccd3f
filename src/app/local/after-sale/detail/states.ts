import type { LocalRefund } from '@/components/afterSale/localRefunds'
import { returnsGoods } from '@/domain/afterSale/refundType'
import type { IconName } from '@/components/control/AppIcon.vue'

/** The states of a request. */
const IN_REVIEW = 1
const CLOSED = 2
const REFUNDED = 3
export const AWAITS_GOODS = 4
const GOODS_SENT = 5

/** The shop has to answer, or the buyer has to send the goods, within a time. */
export const hasDeadline = (status: number) => status === IN_REVIEW || status === AWAITS_GOODS

/** The goods are on their way back, or there. */
export const hasSentGoods = (status: number) => status === GOODS_SENT || status === REFUNDED

const looks: Record<number, { icon: IconName; colour: string } | undefined> = {
  [IN_REVIEW]: { icon: 'clock', colour: 'var(--brand-deep)' },
  [CLOSED]: { icon: 'close-circle', colour: 'var(--text-3)' },
  [REFUNDED]: { icon: 'check-circle', colour: 'var(--health)' },
  [AWAITS_GOODS]: { icon: 'truck', colour: 'var(--brand-deep)' },
  [GOODS_SENT]: { icon: 'clock', colour: 'var(--brand-deep)' },
}

/** How the label of a request looks in a list. */
export function stateTone({ status }: Pick<LocalRefund, 'status'>) {
  if (Number(status) === AWAITS_GOODS) return 'due'
  return Number(status) === IN_REVIEW || Number(status) === GOODS_SENT ? 'going' : undefined
}

/** Who has to act, and within which time. */
function noteOf({ status, refundtype }: LocalRefund) {
  const isReturn = returnsGoods(refundtype)
  if (Number(status) === IN_REVIEW)
    return isReturn ? '商家需在##内审核，超时未处理，系统会审核通过' : '商家需在##内审核，超时自动退款'
  return Number(status) === AWAITS_GOODS && isReturn ? '买家需在##内退货，超时将取消申请' : undefined
}

/** How a request looks at the head of its page, and what it waits for. */
export const lookOf = (refund: LocalRefund) => ({ ...looks[Number(refund.status)], note: noteOf(refund) })
