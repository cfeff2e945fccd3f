import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { cities, provinces } from '../../../../sandbox/data/areas'
import { bus } from '@/platform/bus'
import { PAGE } from '@/platform/pageEvents'
import { type Page, type PageQuery, raise } from '@/platform/pages'
import { useCityInfoStore } from '@/store/cityInfo'
import SelectCity from './select-city.vue'

vi.mock('@/platform/map', () => ({ listCities: async () => [undefined, [provinces, cities]] }))

test.each([
  [{}, '上海', '上海', undefined],
  [{ isNational: 'true' }, '全国', '全国', undefined],
  [{ isTemporary: '1' }, '鞍山', undefined, '鞍山'],
] as [PageQuery, string, string?, string?][])('opened with %o, a tap on %s', async (query, name, stored, told) => {
  setActivePinia(createPinia())
  const heard = vi.fn()
  const stop = bus.on('cityInfoChange', heard)
  const page = { query, listeners: new Map() } as unknown as Page
  const view = mount(SelectCity, { global: { provide: { [PAGE as symbol]: page } } })
  raise(page, 'load')
  await flushPromises()
  const button = view.findAll('button').find(found => found.text() === name)
  await button!.trigger('click')
  expect([useCityInfoStore().cityInfo.name, heard.mock.calls[0]?.[0].name]).toEqual([stored, told])
  stop()
})
