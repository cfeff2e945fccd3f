import { findBill, payBill } from '../bills'
import { subject } from '../core'

/** The payment app in the browser shows a bill and pays it here. */
export default subject({
  'POST /sandbox/bill': ({ text, json }) => {
    const bill = findBill(text('reference'))
    return bill && !bill.paid ? json(bill) : json({ message: 'no open bill' }, 404)
  },

  'POST /sandbox/pay': ({ text, json }) => {
    const bill = findBill(text('reference'))
    if (!bill) return json({ message: 'no such bill' }, 404)
    payBill(bill)
    return json({ done: true })
  },
})
