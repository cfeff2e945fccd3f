import type { LocalRefund } from '@/components/afterSale/localRefunds'
import type { IconName } from '@/components/control/AppIcon.vue'

/** The shop has to look at the request, or the buyer has to send the goods. */
export const [REVIEW, SENDS] = [1, 4]
/** The goods are on their way back, or there. */
export const SENT = [3, 5]

const looks: Record<number, { icon: IconName; colour: string } | undefined> = {
  1: { icon: 'clock', colour: 'var(--brand-deep)' },
  2: { icon: 'close-circle', colour: 'var(--text-3)' },
  3: { icon: 'check-circle', colour: 'var(--health)' },
  4: { icon: 'truck', colour: 'var(--brand-deep)' },
  5: { icon: 'clock', colour: 'var(--brand-deep)' },
}

/** How a request looks at the head of its page, and what it waits for. */
export function lookOf({ status, refundtype }: LocalRefund) {
  const isReturn = Number(refundtype) === 2
  const notes: Record<number, string | undefined> = {
    [REVIEW]: isReturn ? '商家需在##内审核，超时未处理，系统会审核通过' : '商家需在##内审核，超时自动退款',
    [SENDS]: isReturn ? '买家需在##内退货，超时将取消申请' : undefined,
  }
  return { ...looks[Number(status)], note: notes[Number(status)] }
}
