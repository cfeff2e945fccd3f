import { newId, table } from './core'

/*
 * What is to be paid. An order that wants money issues a bill and hands its reference to the app as the `package` of a
 * payment request, the path of a payment program or a pay address. When the bill is paid, its kind is told.
 */
export interface Bill {
  reference: string
  title: string
  /** fen */
  amount: number
  /** who takes the money: `mall`, `local`, `card` … */
  kind: string
  order: string
  paid?: boolean
}

const bills = table<Bill>('bills')
const takers = new Map<string, (bill: Bill) => void>()

/** Tells what happens once a bill of this kind is paid; to be called once, beside the kind's subject. */
export const whenPaid = (kind: string, take: (bill: Bill) => void) => takers.set(kind, take)

/** A bill and its reference, which is made up unless it is given. */
export function issueBill({ reference, ...bill }: Omit<Bill, 'reference' | 'paid'> & { reference?: string }) {
  const issued: Bill = { ...bill, reference: reference ?? `prepay_id=sandbox${newId()}` }
  bills.push(issued)
  return issued.reference
}

export const findBill = (reference: string) => bills.find(bill => bill.reference === reference)

/** Takes the money once, however often it is offered. */
export function payBill(bill: Bill) {
  if (bill.paid) return
  bill.paid = true
  takers.get(bill.kind)?.(bill)
}
