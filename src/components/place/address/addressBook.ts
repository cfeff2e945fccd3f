import { showModal, showToast } from '@/platform/feedback'
import type { Failure, ResultPair } from '@/platform/result'
import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import type { MallAddress } from '@/store/types'
import type { Id } from '@/utils/wire'
import { accepted } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { $http, type MallReply, type RequestOptions } from '@/utils/appRequest'
import { MAY_BE_DONE, readReply, sessionEnded, wasLost } from '@/utils/askFor'
import { readableAddress } from '@/utils/text'
import { isOrderArea, replaceOrderArea } from './orderArea'

/** An entry of the user's address book at the mall. */
export interface AddressEntry extends MallAddress {
  address_id: Id
  /** describes the place further */
  address_desc?: string
}

export const isDefault = ({ is_default }: MallAddress) => Number(is_default) === 1

/** Entries from before the map have no position: their coordinates are empty or zero. */
export const hasPosition = ({ area_txlat, area_txlng }: MallAddress) =>
  [area_txlat, area_txlng].every(text => /^[^0\s]/.test(String(text ?? '')))

/** Whether the place was picked on the map, as local delivery needs it. */
export const isPlaced = (entry: MallAddress) => String(entry.isdeal) === '1' && hasPosition(entry)

/** An entry as it is read. */
export const addressText = ({ area_info, address_desc, address }: Omit<AddressEntry, 'address_id'>) =>
  readableAddress(area_info, address_desc, address)

const receiverFields = [
  'true_name',
  'mob_phone',
  'area_info',
  'address_desc',
  'address',
  'area_txlat',
  'area_txlng',
] as const
/** Whether two versions of an entry bring a parcel to the same person at the same door. */
export const isSameReceiver = (one: Partial<AddressEntry> = {}, other: Partial<AddressEntry> = {}) =>
  receiverFields.every(name => String(one[name] ?? '') === String(other[name] ?? ''))

/** The reply, or the reason of a failure. When the session has ended, the sign-in page opens. */
async function ask<T>(call: Promise<MallReply<T>>): Promise<ResultPair<MallReply<T>>> {
  const answer = await readReply(call, accepted)
  if (answer[0]) sessionEnded(answer[0])
  return answer
}

/** The address book, the default address first. */
export async function listAddresses(options?: RequestOptions): Promise<ResultPair<AddressEntry[]>> {
  const [error, reply] = await ask(
    $http.mall.post<MallReply<{ address_list?: AddressEntry[] | null }>>($api.listMallAddress, {}, options),
  )
  if (error) return [error, undefined]
  const list = reply.datas?.address_list ?? []
  return [undefined, [...list].sort((a, b) => Number(isDefault(b)) - Number(isDefault(a)))]
}

/** An entry as its editor reads it. */
export interface AddressDetail extends AddressEntry {
  /** name of the place picked on the map */
  map_address?: string
  area_adcode?: string
  house_info?: string
}

export async function readAddress(address_id: Id, options?: RequestOptions): Promise<ResultPair<AddressDetail>> {
  const [error, reply] = await ask(
    $http.mall.post<MallReply<{ address_info?: AddressDetail }>>($api.getMallAddressDetail, { address_id }, options),
  )
  const entry = reply?.datas?.address_info
  return entry ? [undefined, entry] : [error ?? true, undefined]
}

type Fields = Partial<
  Pick<
    AddressDetail,
    'address_id' | 'true_name' | 'mob_phone' | 'area_info' | 'address_desc' | 'house_info' | 'is_default'
  >
> & { tx_lat?: Id; tx_lng?: Id }

/** Whether an entry lies where the fields say. The mall rounds coordinates. */
const isSamePlace = ({ area_txlat, area_txlng }: MallAddress, { tx_lat, tx_lng }: Fields) =>
  Math.abs(Number(area_txlat) - Number(tx_lat)) < 1e-5 && Math.abs(Number(area_txlng) - Number(tx_lng)) < 1e-5

/** Saves a new entry, or the one that the fields name. Answers with what the mall says, which the caller shows. */
export async function saveAddress(fields: Fields): Promise<ResultPair<unknown>> {
  const path = fields.address_id ? $api.editMallAddress : $api.addMallAddress
  const [reason, reply] = await ask($http.mall.post<MallReply>(path, fields, { hideError: true }))
  const [error, saved] = reason ? await findSaved(fields, reason) : [undefined, reply.datas]
  if (error) return [error, undefined]
  if (fields.address_id && isOrderArea(fields.address_id)) void renewOrderArea(fields.address_id)
  return [undefined, saved]
}

/** After a lost answer the address book tells whether the entry was saved, so that nobody adds it twice. */
async function findSaved(fields: Fields, reason: Failure): Promise<ResultPair<unknown>> {
  if (!wasLost(reason)) return [reason, undefined]
  const [isUnknown, book] = await listAddresses({ hideError: true })
  if (isUnknown) return [{ message: MAY_BE_DONE }, undefined]
  const names = ['true_name', 'mob_phone', 'area_info', 'address_desc', 'house_info'] as const
  const isSame = (entry: AddressDetail) =>
    names.every(name => (entry[name] ?? '') === (fields[name] ?? '')) && isSamePlace(entry, fields)
  const isEdited = (entry: AddressEntry) =>
    String(entry.address_id) === String(fields.address_id) && isDefault(entry) === isDefault(fields)
  const saved = book.find(entry => isSame(entry) && (!fields.address_id || isEdited(entry)))
  return saved ? [undefined, saved] : [reason, undefined]
}

async function renewOrderArea(address_id: Id) {
  const [, entry] = await readAddress(address_id, { hideError: true })
  replaceOrderArea(address_id, entry)
}

/**
 * Brings the copy for local orders up to date: the entry may have been changed or deleted on another phone. Answers with
 * false when the address book could not be read.
 */
export async function checkOrderArea() {
  const { address_id } = useMallStore().orderArea ?? {}
  if (!address_id) return true
  const [, book] = await listAddresses({ hideError: true })
  const entry = book?.find(found => String(found.address_id) === String(address_id))
  if (book) replaceOrderArea(address_id, entry)
  return Boolean(book)
}

/** Takes an entry out of the address book; false when the mall kept it, nothing when that is unknown. */
export async function removeAddress(address_id: Id) {
  const [error, reply] = await ask(
    $http.mall.post<MallReply<Id>>($api.delMallAddress, { address_id }, { hideError: true }),
  )
  if (String(reply?.datas) !== '1') {
    // it is gone where the answer was lost, or where another phone has deleted it
    const [, book] = await listAddresses({ hideError: true })
    if (!book) return error && wasLost(error) ? undefined : false
    if (book.some(entry => String(entry.address_id) === String(address_id))) return false
  }
  replaceOrderArea(address_id)
  return true
}

/** Deletes an entry if the user means it; true when it is gone. */
export async function askToRemove(address_id: Id) {
  const answer = await showModal({
    title: '删除地址',
    content: '确定删除该收货地址？',
    showCancel: true,
    confirmColor: '#ECA624',
  })
  if (answer !== 'confirm') return false
  const isGone = await removeAddress(address_id)
  if (!isGone) {
    // the end of a session has its own message
    if (useRootStore().isLogin) showToast(isGone === false ? '删除失败' : MAY_BE_DONE)
    return false
  }
  // an order must not go to a deleted address
  const mall = useMallStore()
  if (String(mall.addressId) === String(address_id)) void mall.setCurrentAddress(null)
  return true
}
