import { watch } from 'vue'
import type { PiniaPluginContext } from 'pinia'
import { getStorageSync, setStorageSync } from '@/platform/storage'

type Check = (value: unknown) => boolean

const isRecord: Check = value => typeof value === 'object' && value !== null && !Array.isArray(value)
const isFlag: Check = value => typeof value === 'boolean'
const isText: Check = value => typeof value === 'string'
const isId: Check = value => isText(value) || typeof value === 'number'
const listOf =
  (check: Check): Check =>
  value =>
    Array.isArray(value) && value.every(check)

/** The fields that survive a restart, by store, each with the check that its stored value must pass. */
const kept: Record<string, Record<string, Check> | undefined> = {
  root: { userinfo: isRecord, click_id: isText, showFavArea: isFlag, hasShowPrivacyPolicy: isFlag },
  mall: { dis_id: isId },
  localMall: { shopsList: listOf(isRecord) },
  location: { userLocation: isRecord },
  cityInfo: { positionCity: isRecord },
  search: { words: listOf(isText) },
  auth: { hasCameraAuthed: isFlag },
  activity: { noticedTaskIds: listOf(isId) },
  onlineInquiries: { doctorSearchRecords: listOf(isText) },
}

/**
 * Restores the kept fields of a store when it is created, and saves each of them when it changes: within the change
 * itself, since the phone may end the app at any moment. Every field has a key of its own, so that an unreadable one
 * does not affect the others.
 */
export function persistence({ store }: PiniaPluginContext) {
  for (const [field, isSound] of Object.entries(kept[store.$id] ?? {})) {
    const key = `store.${store.$id}.${field}`
    const value = getStorageSync(key)
    if (isSound(value)) store.$state[field] = value
    watch(
      () => store.$state[field],
      changed => setStorageSync(key, changed),
      { deep: true, flush: 'sync' },
    )
  }
}
