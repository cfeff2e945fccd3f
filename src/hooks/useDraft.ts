import { computed, type Ref, watch } from 'vue'
import { onUnload, usePage } from '@/platform/pageEvents'
import { barAddress } from '@/platform/pages'
import { setStorageSync } from '@/platform/storage'
import { draftId, DRAFTS, readDrafts } from '@/store/drafts'
import { isRecord } from '@/utils/appRequest/outcomes'

const MOST = 20
const HOUR = 60 * 60 * 1000

/** Whether a stored value has the form of the one that the page starts with. What is open at first can be anything. */
function isLike(start: unknown, stored: unknown): boolean {
  if (start === undefined || start === null) return true
  if (Array.isArray(start)) return Array.isArray(stored)
  if (!isRecord(start)) return typeof stored === typeof start
  return isRecord(stored) && Object.entries(start).every(([name, value]) => isLike(value, stored[name]))
}

const valuesOf = (fields: Record<string, Ref>) =>
  Object.fromEntries(Object.entries(fields).map(([field, { value }]) => [field, value as unknown]))

/** Choices that mean nothing without one another, as one field of a draft: an hour belongs to its day and its doctor. */
export const asOneField = (fields: Record<string, Ref>) =>
  computed({
    get: () => valuesOf(fields),
    set: values => {
      for (const [name, field] of Object.entries(fields)) field.value = values[name]
    },
  })

/**
 * Keeps what the user has chosen or typed on the calling page, so that it is there again after a reload. It is found by
 * the page's address and `name`, belongs to the user, and goes when the page closes:
 *
 *     const { clear } = useDraft('order', { remark, addressId })
 *
 * The page calls `clear` once everything is sent. If the phone ends the app before, the draft is kept for some `hours`:
 * one for a checkout, so that the next purchase of the same goods begins anew. With `untilSent`, it is also there when
 * the user closes the page and opens it another day. Codes and passwords must never be part of a draft.
 */
export function useDraft(name: string, fields: Record<string, Ref>, { untilSent = false, hours = 24 } = {}) {
  const page = usePage()
  const id = draftId(barAddress(page), name)
  const others = () => readDrafts().filter(draft => draft.id !== id)

  const draft = readDrafts().find(known => known.id === id)?.values ?? {}
  for (const [field, value] of Object.entries(fields))
    if (draft[field] !== undefined && isLike(value.value, draft[field])) value.value = draft[field]

  function save() {
    const lasts = untilSent ? undefined : hours * HOUR
    setStorageSync(
      DRAFTS,
      [...others(), { id, values: valuesOf(fields), lasts, until: lasts && Date.now() + lasts }].slice(-MOST),
    )
  }
  const clear = () => setStorageSync(DRAFTS, others())

  watch(Object.values(fields), save, { deep: true, flush: 'sync' })
  if (!untilSent) onUnload(clear)
  return { clear }
}
