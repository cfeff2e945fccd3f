/*
 * 1. An order says what there is to pay for it (`offerPayables`), and issues no bill of its own.
 * 2. The app begins a payment for it, which value cards pay at once and a payment app with a bill (`beginPayment`).
 * 3. The account keeps what each order has taken, so that no more than that is given back (`leftOf`, `giveBack`).
 */
export { giveBack, leftOf, methodOf, paidFor, payFor } from './account'
export { beginPayment, dueOrder, findPayment, type Payment, settle } from './attempts'
export { type Bill, findBill, issueBill, payBill, whenPaid } from './bills'
export { findPayable, offerPayables, type Payable, type PayableKind, type PayMethod, type Stage } from './payables'
