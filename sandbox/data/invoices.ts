import { now, table } from '../core/state'

export interface Invoice {
  order_sn: string
  /** 0 not asked for, 1 issued, 2 being issued, 3 failed, 8 none can be had, 9 too late */
  status: 0 | 1 | 2 | 3 | 8 | 9
  /** addresses of its documents, separated by commas */
  invoices: string
  /** when one that is being issued is ready, in ms */
  issued?: number
}

const documentOf = (order_sn: string) => `/sandbox-picture/card/电子发票-${order_sn.slice(-4)}@600x390.png`

const invoice = (order_sn: string, status: Invoice['status']): Invoice => ({
  order_sn,
  status,
  invoices: status === 1 ? documentOf(order_sn) : '',
})

/** Of orders in the mall and of local shops. */
export const invoices = table<Invoice>('invoices', () => [
  invoice('6000000000005112', 2),
  invoice('6000000000005113', 1),
  invoice('6000000000005116', 3),
  invoice('9910006', 1),
  invoice('9910004', 8),
])

/** The invoice of an order; a record with state 0 if none was asked for. */
export function invoiceOf(order_sn: string) {
  const known = invoices.find(invoice => invoice.order_sn === order_sn)
  if (known?.status === 2 && known.issued && known.issued <= now())
    Object.assign(known, { status: 1, invoices: documentOf(order_sn) })
  return known ?? invoice(order_sn, 0)
}
