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
