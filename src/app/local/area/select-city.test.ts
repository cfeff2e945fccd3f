/*
 * Mounts the city page with three queries and taps a city or the nationwide entry. A plain or
 * nationwide choice lands in the city store and nothing is handed back; a temporary one is handed
 * back and leaves the store without a name.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { cities, provinces } from '../../../../sandbox/data/areas'
import { PAGE } from '@/platform/pageEvents'
import { handBack, type PageQuery, raise } from '@/platform/pages'
import { newPage } from '@/platform/pages/page'
import { useCityInfoStore } from '@/store/cityInfo'
import SelectCity from './select-city.vue'

// Only `handBack` is replaced; `raise` has to stay real to deliver the load event.
vi.mock('@/platform/pages', async original => ({ ...(await original<object>()), handBack: vi.fn() }))
vi.mock('@/platform/map', () => ({ listCities: async () => [undefined, [provinces, cities]] }))

test.each([
  [{}, '上海', '上海', undefined],
  [{ isNational: 'true' }, '全国', '全国', undefined],
  [{ isTemporary: '1' }, '鞍山', undefined, '鞍山'],
] as [PageQuery, string, string?, string?][])('opened with %o, a tap on %s', async (query, name, stored, told) => {
  // A fresh store for each row, or the city of the row before would still be there.
  setActivePinia(createPinia())
  vi.mocked(handBack).mockClear()
  const page = newPage({ route: '', query, carry: {}, record: {}, tab: undefined })
  const view = mount(SelectCity, { global: { provide: { [PAGE as symbol]: page } } })
  raise(page, 'load')
  await flushPromises()
  const button = view.findAll('button').find(found => found.text() === name)
  await button!.trigger('click')
  // Without a call the defaults leave `given` undefined, which is what the first two rows expect.
  const [[given, city] = []] = vi.mocked(handBack).mock.calls
  expect([useCityInfoStore().cityInfo.name, given && (city as { name: string }).name]).toEqual([stored, told])
})
