import { newId, table } from '../core'

/*
 * Bills to be paid. An order issues a bill and hands its reference to the app as the `package` of a payment request, the
 * path of a payment program or a pay address. When the bill is paid, the function registered for its kind is called.
 */
export interface Bill {
  reference: string
  title: string
  /** fen */
  amount: number
  /** decides which function is called after the payment */
  kind: string
  order: string
  paid?: boolean
}

const bills = table<Bill>('bills')
const listeners = new Map<string, (bill: Bill) => void>()

/** Registers what happens when a bill of this kind is paid. Call it once, in the subject that issues such bills. */
export const whenPaid = (kind: string, listener: (bill: Bill) => void) => listeners.set(kind, listener)

/** Issues a bill and returns its reference, which is a new one unless it is given. */
export function issueBill({ reference, ...bill }: Omit<Bill, 'reference' | 'paid'> & { reference?: string }) {
  const issued: Bill = { ...bill, reference: reference ?? `prepay_id=sandbox${newId()}` }
  bills.push(issued)
  return issued.reference
}

export const findBill = (reference: string) => bills.find(bill => bill.reference === reference)

/** Pays a bill; paying it again does nothing. */
export function payBill(bill: Bill) {
  if (bill.paid) return
  bill.paid = true
  listeners.get(bill.kind)?.(bill)
}
