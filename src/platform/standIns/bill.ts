import { sandboxed } from './sandboxed'

/*
 * What the user would pay in another app. The sandbox knows its bills by a reference: the text with which the app would
 * have gone to pay, that is the `package` of a payment request, the path of a payment mini program or a pay address.
 */

export interface Bill {
  reference: string
  title: string
  /** fen */
  amount: number
}

async function post(path: string, reference: string) {
  const response = await fetch(`/sandbox/${path}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ reference }),
  }).catch(() => undefined)
  return response?.ok ? ((await response.json().catch(() => undefined)) as object | undefined) : undefined
}

/** The open bill behind a reference; nothing when there is none or the app works with real services. */
export async function readBill(reference: string): Promise<Bill | undefined> {
  if (!sandboxed()) return undefined
  const answer = (await post('bill', reference)) as { bill?: Bill } | undefined
  return answer?.bill
}

/** Pays a bill. Answers whether the sandbox has taken the money. */
export const payBill = async ({ reference }: Bill) => !!(await post('pay', reference))
