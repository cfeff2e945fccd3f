import { getStorageSync, removeStorageSync, setStorageSync } from '@/platform/storage'
import { useMallStore } from '@/store/mall'
import type { MallAddress } from '@/store/types'
import type { Id } from '@/utils/wire'

/*
 * Local orders go to a copy of an entry of the address book, which the store keeps for the checkout and the phone's
 * storage (as JSON text) for the next one.
 */
const KEY = 'orderArea'

export const orderAreaOf = <Entry extends MallAddress>(entry: Entry) => ({
  ...entry,
  fullname: `${entry.area_info ?? ''}${entry.address ?? ''}`,
})

/** Keeps an entry for the next local order. Answers with its copy. */
export function keepOrderArea<Entry extends MallAddress>(entry: Entry) {
  const copy = orderAreaOf(entry)
  setStorageSync(KEY, JSON.stringify(copy))
  return copy
}

function storedOrderArea(): MallAddress | undefined {
  try {
    return JSON.parse(getStorageSync<string>(KEY) ?? '') as MallAddress
  } catch {
    return undefined
  }
}

/**
 * Where the next local order goes to: the address that was chosen last, also on an earlier day. All choices reach the
 * storage, but that of a position does not reach the store.
 */
export function restoreOrderArea() {
  const stored = storedOrderArea()
  if (stored) useMallStore().SET_ORDER_AREA(stored)
}

const isCopyOf = (address_id: Id, copy?: MallAddress | null) => String(copy?.address_id) === String(address_id)

/** Whether local orders go to this entry. */
export const isOrderArea = (address_id: Id) =>
  isCopyOf(address_id, useMallStore().orderArea) || isCopyOf(address_id, storedOrderArea())

/** Updates the copy of an entry, or removes it without a new entry, so that the next order does not go to the old address. */
export function replaceOrderArea(address_id: Id, entry?: MallAddress) {
  const copy = entry && orderAreaOf(entry)
  const mall = useMallStore()
  if (isCopyOf(address_id, mall.orderArea)) mall.SET_ORDER_AREA(copy ?? {})
  if (!isCopyOf(address_id, storedOrderArea())) return
  if (copy) setStorageSync(KEY, JSON.stringify(copy))
  else removeStorageSync(KEY)
}
