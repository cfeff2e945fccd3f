import { findBill, payBill } from '../bills'
import { subject } from '../core'

/** The payment app in the browser shows a bill and pays it here. */
export default subject({
  'POST /sandbox/bill': ({ text, json }) => {
    const bill = findBill(text('reference'))
    // most programs and pages that the app opens have nothing to be paid
    return json(bill && !bill.paid ? { bill } : {})
  },

  'POST /sandbox/pay': ({ text, json }) => {
    const bill = findBill(text('reference'))
    if (!bill) return json({ message: 'no such bill' }, 404)
    payBill(bill)
    return json({ done: true })
  },
})
