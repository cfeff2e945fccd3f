import { beforeEach, expect, it, vi } from 'vitest'
import { $api } from '@/utils/api'
import { useCityInfoStore, useRootStore, useSearchStore } from '.'
import { fakeServices, offline, restart } from './fakeServices'
import type { SearchFilter } from './types'

const goods = (from: number, amount: number) => Array.from({ length: amount }, (_, index) => ({ sku_id: from + index }))
const reply = (rows: object[]) => ({ code: 200, data: { ProductDetail: rows, StoreDetail: rows } })

let services: ReturnType<typeof fakeServices>

beforeEach(() => {
  localStorage.clear()
  services = fakeServices({ [$api.searchAll]: reply(goods(0, 10)) })
  restart()
  useRootStore().SET_CURRENT_FINANCE_CODE('F1')
})

it.each<[SearchFilter, object]>([
  ['all', { finance_code: 'F1,000000', is_product_type: 0 }],
  ['local', { finance_code: 'F1', is_product_type: 0 }],
  ['mall', { finance_code: '000000', is_product_type: 1 }],
  ['service', { finance_code: '000000', is_product_type: 2 }],
  ['hospital', { adcode: 110101, city_name: '北京市', lat: 39.908821, lon: 116.397469 }],
])('looks for %s in the right place', async (filterType, place) => {
  await useSearchStore().queryGoodsList({ keyword: '猫粮', filterType })
  expect(services.asked($api.searchAll)).toMatchObject([{ key_words: '猫粮', page_index: 1, ...place }])
})

it('looks for hospitals around the user, and for local goods only where there is a shop', async () => {
  useCityInfoStore().SET_POSITION_CITY({
    location: { lat: 31, lng: 121 },
    ad_info: { adcode: '310000', city: '上海市' },
  })
  await useSearchStore().queryGoodsList({ filterType: 'hospital' })
  expect(services.asked($api.searchAll)).toMatchObject([{ lat: 31, lon: 121, adcode: '310000' }])
  useRootStore().SET_CURRENT_FINANCE_CODE('000000')
  await useSearchStore().queryGoodsList({ filterType: 'local' })
  expect(services.asked($api.searchAll)).toHaveLength(1)
})

it('loads page after page until a short one, repeating a failed one', async () => {
  const store = useSearchStore()
  await store.queryGoodsList({ keyword: '猫粮' })
  services.answers[$api.searchAll] = offline
  await store.queryGoodsList({ loadMore: true })
  services.answers[$api.searchAll] = reply(goods(10, 3))
  await Promise.all([store.queryGoodsList({ loadMore: true }), store.queryGoodsList({ loadMore: true })])
  await store.queryGoodsList({ loadMore: true })
  expect(store.goodsList).toEqual(goods(0, 13))
  expect(services.asked($api.searchAll).map(({ page_index }) => page_index)).toEqual([1, 2, 2])
})

it('loads anew all that shows, which stays meanwhile and if that fails', async () => {
  const store = useSearchStore()
  services.answers[$api.searchAll] = ({ page_index }: { page_index: number }) => reply(goods(page_index * 10, 10))
  await store.queryGoodsList({ keyword: '猫粮' })
  await store.queryGoodsList({ loadMore: true })
  const { answers } = services
  answers[$api.searchAll] = offline
  await store.queryGoodsList({ renew: true })
  expect(store).toMatchObject({ goodsList: goods(10, 20), listState: 'failed' })

  answers[$api.searchAll] = ({ page_index }: { page_index: number }) => reply(goods(page_index * 10 + 100, 10))
  await store.queryGoodsList({ loadMore: true })
  expect(store).toMatchObject({ goodsList: goods(110, 20), listState: 'more' })
})

it.each([
  ['before', [{ loadMore: true }, { renew: true }]],
  ['while', [{ renew: true }, { loadMore: true }]],
])('loads the further page that the user has asked for %s the others are loaded anew', async (_, calls) => {
  const store = useSearchStore()
  services.answers[$api.searchAll] = ({ page_index }: { page_index: number }) => reply(goods(page_index * 10, 10))
  await store.queryGoodsList({ keyword: '猫粮' })
  await Promise.all(calls.map(call => store.queryGoodsList(call)))
  expect(store).toMatchObject({ goodsList: goods(10, 20), listState: 'more' })
})

it('drops the results of an outdated search', async () => {
  const store = useSearchStore()
  let answer = () => {}
  services.answers[$api.searchAll] = () => new Promise(resolve => (answer = () => resolve(reply(goods(0, 1)))))
  const slow = store.queryGoodsList({ keyword: '猫' })
  await vi.waitFor(() => expect(services.asked($api.searchAll)).toHaveLength(1))
  services.answers[$api.searchAll] = reply(goods(5, 1))
  await store.queryGoodsList({ keyword: '狗' })
  answer()
  await slow
  expect(store.goodsList).toEqual(goods(5, 1))
})

it('remembers fifty words, the last one first', async () => {
  const store = useSearchStore()
  for (let index = 0; index < 51; index++) await store.storageWord(`词${index}`)
  await store.storageWord('词3')
  expect(store.words.slice(0, 2)).toEqual(['词3', '词50'])
  expect(store.words).toHaveLength(50)
})

it('looks in no shop of a former place when the service does not say which one is near', async () => {
  const cities = useCityInfoStore()
  const moveTo = (lat: number, lng: number, reply: object) => {
    cities.SET_POSITION_CITY({ location: { lat, lng } })
    services.answers[$api.getShopSearch] = reply
    return cities.getNearbyFinanceCode()
  }
  await moveTo(31, 121, { code: 200, data: [{ finance_code: 'F2' }] })
  expect(await moveTo(31, 121, offline)).toBeUndefined()
  expect(useRootStore().currentFinanceCode).toBe('F2')
  expect(await moveTo(39, 116, offline)).toBeUndefined()
  expect(useRootStore().currentFinanceCode).toBe('')
})
