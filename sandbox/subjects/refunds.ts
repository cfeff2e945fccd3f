import { subject } from '../core'
import { approveRefund, enterServiceRefund, refunds, serviceRefunds } from '../data/refunds'

export default subject({
  /* ---- for tests ---- */

  /** The store, or else the platform, agrees to a `refund`, named by its number or that of its order. */
  'POST /sandbox/approve-refund': ({ text, json }) => {
    const named = (refund: { refund_sn: string; order_sn: string }) =>
      [refund.refund_sn, refund.order_sn].includes(text('refund'))
    const refund = refunds.findLast(named)
    if (refund && approveRefund(refund)) return json({ state: refund.state })
    const service = serviceRefunds.findLast(named)
    if (service?.state === 1) return json({ state: enterServiceRefund(service, 2).state })
    return json({ message: 'no such request, or nothing to agree to' }, 409)
  },
})
