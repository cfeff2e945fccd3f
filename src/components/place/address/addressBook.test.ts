import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { useMallStore } from '@/store/mall'
import { $http } from '@/utils/appRequest'
import { removeAddress, saveAddress } from './addressBook'

const entry = { address_id: '7', area_info: '北京市 北京市 朝阳区', address: '花坞', mob_phone: '13800000001' }
const stored = () => JSON.parse(JSON.parse(localStorage.getItem('orderArea') ?? 'null') ?? 'null')

beforeEach(() => {
  setActivePinia(createPinia())
  useMallStore().SET_ORDER_AREA(entry)
  localStorage.setItem('orderArea', JSON.stringify(JSON.stringify(entry)))
})

/** The mall answers by the operation that is asked for. */
const answer = (answers: Record<string, unknown>) =>
  vi.spyOn($http.mall, 'post').mockImplementation(async url => {
    const datas = answers[url.split('address_').at(-1)!]
    return datas === undefined ? Promise.reject('') : { code: 200, datas }
  })

test('local orders follow an edited entry to its new form', async () => {
  const moved = { ...entry, address: '方禾', mob_phone: '13900000000' }
  answer({ edit: {}, info: { address_info: moved } })
  await saveAddress({ address_id: 8 })
  expect(stored()).toEqual(entry)
  await saveAddress({ address_id: 7 })
  const copy = { ...moved, fullname: '北京市 北京市 朝阳区方禾' }
  await vi.waitFor(() => expect([useMallStore().orderArea, stored()]).toEqual([copy, copy]))
})

test.each([
  ['deleted', () => removeAddress('7'), { del: '1' }, null],
  ['edited, but no longer readable', () => saveAddress({ address_id: '7' }), { edit: {} }, null],
  ['kept by the mall', () => removeAddress('7'), { del: '0' }, entry],
  ['not saved', () => saveAddress({ address_id: '7' }), { edit: { error: '地址不存在' } }, entry],
])('an entry that was %s', async (_, change, answers, copy) => {
  answer(answers)
  await change()
  await new Promise(resolve => setTimeout(resolve))
  expect([useMallStore().orderArea, stored()]).toEqual([copy ?? {}, copy])
})

test.each([
  ['the same', {}, true],
  ['at another place', { area_txlat: '31.2' }, false],
  ['described in another way', { address_desc: '北门' }, false],
  ['another one, where one was edited', { address_id: '8' }, false],
  ['not the default one, as wished', { is_default: '0' }, false],
])('after a lost answer the address book has an entry that is %s', async (_, change, isSaved) => {
  const who = {
    true_name: '王新',
    mob_phone: '13800000002',
    area_info: '北京市 北京市 朝阳区',
    address_desc: '花坞街8号',
  }
  const fields = { ...who, house_info: '601', is_default: '1', address_id: '7' }
  const found = { ...fields, area_txlat: '39.984600', area_txlng: '116.470200', ...change }
  answer({ list: { address_list: [found] } })
  const [error] = await saveAddress({ ...fields, tx_lat: 39.9846, tx_lng: 116.4702 })
  expect(!error).toBe(isSaved)
})
