import { session } from '@/utils/appRequest/session'

/*
 * Records that seldom change, as their pages have shown them in this run. Opened again, a page shows its record at once
 * and asks for the latest meanwhile. A record may say what a user has done with it, so the next user begins with none.
 */
const MOST = 50
const records = new Map<string, unknown>()
let owner: unknown

function ownRecords() {
  const { userId } = session.user()
  if (userId !== owner) records.clear()
  owner = userId
  return records
}

export const recall = (name: string) => ownRecords().get(name)

export function remember(name: string, record: unknown) {
  const own = ownRecords()
  // the latest ones stand last
  own.delete(name)
  if (record !== undefined) own.set(name, record)
  if (own.size > MOST) own.delete(own.keys().next().value!)
}
