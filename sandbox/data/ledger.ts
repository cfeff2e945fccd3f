import { table, timeText } from '../core/state'
import type { User } from './users'

export interface LedgerEntry {
  userId: string
  title: string
  /** what came in, or below 0 went out */
  amount: number
  /** YYYY-MM-DD HH:mm:ss */
  at: string
}

/** Accounts of users, whose balance is the sum of their entries. The entries are in order of time. */
export function ledger(name: string, seed: () => LedgerEntry[]) {
  const entries = table<LedgerEntry>(name, seed)
  const balanceOf = (user?: User) =>
    entries.reduce((sum, { userId, amount }) => (userId === user?.userId ? sum + amount : sum), 0)
  return {
    balanceOf,
    /** Either what came in or what went out, the newest first. */
    entriesOf: (user: User, incoming: boolean) =>
      entries.filter(({ userId, amount }) => userId === user.userId && amount > 0 === incoming).reverse(),
    /** Adds an amount, which may be below 0; false without a change if the balance is too low. */
    change(user: User, amount: number, title: string) {
      if (balanceOf(user) + amount < 0) return false
      entries.push({ userId: user.userId, title, amount, at: timeText() })
      return true
    },
  }
}
