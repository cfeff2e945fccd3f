import { subject } from '../core'
import { invoiceOf } from '../data/invoices'

export default subject({
  // The state stands beside the data.
  'GET /order-api/invoice/status': ({ text, answer }) =>
    answer(null, { invoice_status: invoiceOf(text('order_sn')).status }),
})
