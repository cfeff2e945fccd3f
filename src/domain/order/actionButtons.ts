import type { OrderRefund } from './mallOrders'

/* What an order may do, as the buttons of its page. */

/** A button of an order's page. */
export interface ActionButton<Action extends string> {
  action: Action
  text: string
  isMain?: boolean
  /** shown, but disabled */
  isOff?: boolean
}

/** A button that shows only if `when` is truthy. */
export interface Offer<Action extends string> extends ActionButton<Action> {
  when: unknown
}

const refundTexts: Record<string, string | undefined> = { 1: '退款中', 2: '退款成功' }

/** The text of the button that opens the after-sale request; empty for an order without one. */
export const refundText = (refund?: OrderRefund | null) => (refund && refundTexts[refund.state]) || ''
