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

/** An account of each user that is the sum of its entries, which stand in it by time. */
export function ledger(name: string, seed: () => LedgerEntry[]) {
  const entries = table<LedgerEntry>(name, seed)
  const balanceOf = (user?: User) =>
    entries.reduce((sum, { userId, amount }) => (userId === user?.userId ? sum + amount : sum), 0)
  return {
    balanceOf,
    /** The newest first, as their service tells them apart: what came in, or what went out. */
    entriesOf: (user: User, incoming: boolean) =>
      entries.filter(({ userId, amount }) => userId === user.userId && amount > 0 === incoming).reverse(),
    /** Gives, or with an amount below 0 takes; false, and nothing changes, when there is not enough. */
    change(user: User, amount: number, title: string) {
      if (balanceOf(user) + amount < 0) return false
      entries.push({ userId: user.userId, title, amount, at: timeText() })
      return true
    },
  }
}
