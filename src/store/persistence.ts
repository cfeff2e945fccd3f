import { toRaw, watch } from 'vue'
import type { PiniaPluginContext } from 'pinia'
import { barAddress, reloadApp, renewCoveredPages } from '@/platform/pages'
import { getStorageSync, onStoredElsewhere, removeStorageSync, setStorageSync, storedKeys } from '@/platform/storage'
import { LONGEST_ID } from '@/utils/text'
import { joinCarts } from './carts'
import { type Draft, draftId, DRAFTS, joinDrafts } from './drafts'
import { isPhoneField, isPhoneKey, keyOf } from './ownership'
import type { UserInfo } from './types'

type Check = (value: unknown) => boolean

const isRecord: Check = value => typeof value === 'object' && value !== null && !Array.isArray(value)
const isFlag: Check = value => typeof value === 'boolean'
const isText: Check = value => typeof value === 'string'
const isId: Check = value => (isText(value) || typeof value === 'number') && String(value).length <= LONGEST_ID
const listOf =
  (check: Check): Check =>
  value =>
    Array.isArray(value) && value.every(check)

/** The fields that survive a restart, by store, each with the check that its stored value must pass. */
const kept: Record<string, Record<string, Check> | undefined> = {
  root: { userinfo: isRecord, click_id: isId, showFavArea: isFlag, hasShowPrivacyPolicy: isFlag },
  mall: { dis_id: isId },
  localMall: { shopsList: listOf(isRecord) },
  location: { userLocation: isRecord },
  cityInfo: { positionCity: isRecord },
  search: { words: listOf(isText) },
  auth: { hasCameraAuthed: isFlag },
  activity: { noticedTaskIds: listOf(isId) },
  onlineInquiries: { doctorSearchRecords: listOf(isText) },
}

const USER = keyOf('root', 'userinfo')
const idOf = (user: unknown) => (user as UserInfo | undefined)?.userId || ''

/** Puts the user's fields of each loaded store back to their first values. */
const emptyings = new Map<string, () => void>()

/** By storage key: takes over the field that another browser tab has changed. */
const takeOvers = new Map<string, () => void>()
onStoredElsewhere(key => takeOvers.get(key)?.())

/**
 * Restores the kept fields of a store when it is created, and saves each of them when it changes: within the change
 * itself, since the phone may end the app at any moment. Every field has a key of its own, so that an unreadable one
 * does not affect the others.
 *
 * What another browser tab saves is taken over, so that this one does not overwrite it. When a user has signed in or out
 * there, the app starts over here.
 */
export function persistence({ store }: PiniaPluginContext) {
  const state = store.$state
  const initial = Object.fromEntries(
    Object.keys(state).map(field => [field, structuredClone(toRaw(state[field] as unknown))]),
  )
  const reset = (field: string) => (state[field] = structuredClone(initial[field]))
  emptyings.set(store.$id, () => {
    for (const field of Object.keys(initial)) if (!isPhoneField(store.$id, field, state[field])) reset(field)
  })

  for (const [field, isSound] of Object.entries(kept[store.$id] ?? {})) {
    const key = keyOf(store.$id, field)
    const restore = () => {
      const value = getStorageSync(key)
      if (isSound(value)) state[field] = value
      return isSound(value)
    }
    restore()

    let isTakingOver = false
    watch(
      () => state[field] as unknown,
      changed => isTakingOver || setStorageSync(key, changed),
      { deep: true, flush: 'sync' },
    )
    takeOvers.set(key, () => {
      if (key === USER && idOf(getStorageSync(key)) !== idOf(state[field])) return reloadApp()
      isTakingOver = true
      if (!restore()) reset(field)
      isTakingOver = false
    })
  }
}

// ------------------------------------------------------------------------------------------------- one user after another

/** Storage key of the user whose things the phone holds, also while nobody is signed in. */
const LAST_USER = 'lastUser'

/** Removes what belongs to the user: in the stores, in the phone's storage and on the pages below the one on top. */
export function forgetUser() {
  // pages that close may still save something
  renewCoveredPages()
  for (const empty of emptyings.values()) empty()
  for (const key of storedKeys()) if (!isPhoneKey(key, getStorageSync(key))) removeStorageSync(key)
}

/** Storage key of what a user had chosen or typed when their session ended. */
const PUT_AWAY = 'putAway'

interface PutAway {
  user: string
  /** by storage key */
  things: Record<string, unknown>
}

const isEmpty = (value: unknown) => value == null || (typeof value === 'object' && !Object.keys(value).length)

/**
 * After a session has ended and the user goes on without signing in, the app shows nothing of theirs any more. What
 * they have left is kept out of sight until they sign in again.
 */
export function putAwayThings() {
  const user = getStorageSync<string>(LAST_USER)
  if (!user || idOf(getStorageSync(USER))) return
  const stored = storedKeys().map(key => [key, getStorageSync(key)] as const)
  const things = Object.fromEntries(stored.filter(([key, value]) => !isPhoneKey(key, value) && !isEmpty(value)))
  forgetUser()
  setStorageSync(PUT_AWAY, { user, things } satisfies PutAway)
}

const joinWords = (putAway: unknown[], since: unknown[]) => [...new Set([...since, ...putAway])]

/** How a list that was put away and what has been added since become one, by storage key. */
const joinings: Record<string, ((putAway: never[], since: never[]) => unknown[]) | undefined> = {
  [DRAFTS]: joinDrafts,
  [keyOf('localMall', 'shopsList')]: joinCarts,
  [keyOf('search', 'words')]: joinWords,
  [keyOf('onlineInquiries', 'doctorSearchRecords')]: joinWords,
  [keyOf('activity', 'noticedTaskIds')]: joinWords,
}

/** Brings back what was put away. Lists are joined with what was added since; anything else that was chosen since stays. */
function bringBack({ things }: PutAway, since: Record<string, unknown>) {
  for (const [key, value] of Object.entries(things)) {
    const chosen = since[key]
    const join = joinings[key]
    if (join && Array.isArray(value) && Array.isArray(chosen))
      setStorageSync(key, join(value as never[], chosen as never[]))
    else if (isEmpty(chosen)) setStorageSync(key, value)
    else continue
    takeOvers.get(key)?.()
  }
}

/**
 * Notes who signs in. What another user has left goes; what was chosen or typed before the sign-in stays, since it is
 * theirs.
 */
export function welcomeUser(id: string) {
  const last = getStorageSync<string>(LAST_USER)
  const left = getStorageSync<PutAway>(PUT_AWAY)
  if (last && last !== id) forgetUser()
  removeStorageSync(PUT_AWAY)
  if (left?.user === id) {
    const since = Object.fromEntries(Object.keys(left.things).map(key => [key, getStorageSync(key)]))
    // a page reads its draft when it is drawn; the others keep what has been typed and chosen on them since
    const drafts = (left.things[DRAFTS] ?? []) as Draft[]
    renewCoveredPages(page => drafts.some(({ id }) => id.startsWith(draftId(barAddress(page)))))
    bringBack(left, since)
  }
  setStorageSync(LAST_USER, id)
}
