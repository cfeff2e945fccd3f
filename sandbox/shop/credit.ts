import { activeCardsOf } from '../data/cards'
import { accountEntries, enterMovement } from '../data/insurance'
import type { User } from '../data/users'

/* The service credit of health cards, which pays a part of some goods. Amounts in fen. */

const balanceOf = (card: { id: number }) =>
  accountEntries
    .filter(({ account }) => account === String(card.id))
    .reduce((sum, { generate_amount }) => sum + generate_amount, 0)
const payerOf = (credit: number, user?: User) => activeCardsOf(user).find(card => balanceOf(card) >= credit)

/** Whether one of a user's cards can pay this much. */
export const coversCredit = (credit: number, user?: User) => payerOf(credit, user) !== undefined

interface Credited {
  name: string
  /** what the goods cost without the credit */
  full: number
  credit: number
  /** names the order in the account: "r-5103" for goods, "v-4101" for a service */
  link: string
}

/** Takes the credit for an order that was paid. */
export function spendCredit(user: User, { name, full, credit, link }: Credited) {
  const card = credit > 0 && payerOf(credit, user)
  if (!card) return
  const amounts = { all_price: full, expense_price: credit, real_price: full - credit }
  enterMovement(String(card.id), name, -credit, { ...amounts, link_order_number: link })
}

/** Gives the credit back with the money, or the part of it that belongs to the part of the order that goes back. */
export function returnCredit(link: string, part = 1) {
  const movements = accountEntries.filter(({ link_order_number }) => link_order_number === link)
  const spent = movements.find(({ generate_amount }) => generate_amount < 0)
  if (!spent) return
  const left = -movements.reduce((sum, { generate_amount }) => sum + generate_amount, 0)
  const back = Math.min(left, Math.round(-spent.generate_amount * part))
  if (back) enterMovement(spent.account, '订单退款返还', back, { link_order_number: link })
}
