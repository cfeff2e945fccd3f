import { getStorageSync } from '@/platform/storage'
import { isRecord } from '@/utils/appRequest/outcomes'

/** What a user has typed or chosen on a page and not sent yet (see `useDraft`). */
export interface Draft {
  id: string
  values: Record<string, unknown>
  /** for how long it is kept, in ms; missing for a draft that is kept until it is sent */
  lasts?: number
  /** when that time is up */
  until?: number
}

/** By the page's address and its own name, since a page can have several. */
export const draftId = (address: string, name = '') => `${address} ${name}`

/** Storage key of all drafts, the latest last. */
export const DRAFTS = 'drafts'

/** Drafts are left behind when the phone ends the app. After their time they would surprise the user. */
export function readDrafts(): Draft[] {
  const stored = getStorageSync(DRAFTS)
  const drafts = Array.isArray(stored) ? (stored as (Partial<Draft> | null)[]) : []
  return drafts.filter((draft): draft is Draft => isRecord(draft?.values) && !(Number(draft.until) < Date.now()))
}

const isBlank = (value: unknown): boolean =>
  !value || (typeof value === 'object' && Object.values(value).every(isBlank))

/**
 * Joins drafts that were put away with those made since. On one page each field has what was typed last. The time of
 * the former begins anew.
 */
export function joinDrafts(putAway: Draft[], since: Draft[]): Draft[] {
  const joined = new Map<string, Draft>(
    putAway.map(draft => [draft.id, { ...draft, until: draft.lasts ? Date.now() + draft.lasts : draft.until }]),
  )
  for (const draft of since) {
    const typed = Object.entries(draft.values).filter(([, value]) => !isBlank(value))
    joined.set(draft.id, { ...draft, values: { ...joined.get(draft.id)?.values, ...Object.fromEntries(typed) } })
  }
  return [...joined.values()]
}
