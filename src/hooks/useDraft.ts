import { type Ref, watch } from 'vue'
import { onUnload, usePage } from '@/platform/pageEvents'
import { barAddress } from '@/platform/pages'
import { getStorageSync, setStorageSync } from '@/platform/storage'

/** Storage key of all drafts, the latest last. */
const KEY = 'drafts'
const MOST = 20
/** Drafts are left behind when the phone ends the app. After this time, in ms, they would surprise the user. */
const DAY = 24 * 60 * 60 * 1000

interface Draft {
  id: string
  values: Record<string, unknown>
  /** when it ends; missing for a draft that is kept until it is sent */
  until?: number
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Whether a stored value has the form of the one that the page starts with. What is open at first can be anything. */
function isLike(start: unknown, stored: unknown): boolean {
  if (start === undefined || start === null) return true
  if (Array.isArray(start)) return Array.isArray(stored)
  if (!isRecord(start)) return typeof stored === typeof start
  return isRecord(stored) && Object.entries(start).every(([name, value]) => isLike(value, stored[name]))
}

function readDrafts(): Draft[] {
  const stored = getStorageSync(KEY)
  const drafts = Array.isArray(stored) ? (stored as (Partial<Draft> | null)[]) : []
  return drafts.filter((draft): draft is Draft => isRecord(draft?.values) && !(Number(draft.until) < Date.now()))
}

/**
 * Keeps what the user has chosen or typed on the calling page, so that it is there again after a reload. It is found by
 * the page's address and `name`, belongs to the user, and goes when the page closes:
 *
 *     const { clear } = useDraft('order', { remark, addressId })
 *
 * The page calls `clear` once everything is sent. With `untilSent`, the draft is also there when the user closes the
 * page and opens it another day. Codes and passwords must never be part of a draft.
 */
export function useDraft(name: string, fields: Record<string, Ref>, { untilSent = false } = {}) {
  const page = usePage()
  const id = `${barAddress(page)} ${name}`
  const others = () => readDrafts().filter(draft => draft.id !== id)

  const draft = readDrafts().find(known => known.id === id)?.values ?? {}
  for (const [field, value] of Object.entries(fields))
    if (draft[field] !== undefined && isLike(value.value, draft[field])) value.value = draft[field]

  function save() {
    const values = Object.fromEntries(Object.entries(fields).map(([field, { value }]) => [field, value as unknown]))
    const until = untilSent ? undefined : Date.now() + DAY
    setStorageSync(KEY, [...others(), { id, values, until }].slice(-MOST))
  }
  const clear = () => setStorageSync(KEY, others())

  watch(Object.values(fields), save, { deep: true, flush: 'sync' })
  if (!untilSent) onUnload(clear)
  return { clear }
}
