import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { geocode, reverseGeocode } from '@/platform/map'
import { useLocationStore } from '@/store/location'
import { chooseCity, useHere } from './city'

vi.mock('@/platform/map', () => ({ geocode: vi.fn(), reverseGeocode: vi.fn() }))
vi.mock('@/utils/wechat', () => ({ wechat: { getLocation: async () => ({ latitude: 39.9, longitude: 116.4 }) } }))

const codes: Record<string, string> = { 深圳市: '440300', 广州市: '440100' }

/** Geocoding that answers when the test says so; an unknown city is a failure. */
function slowMap() {
  const waiting: Record<string, () => void> = {}
  vi.mocked(geocode).mockImplementation(
    name =>
      new Promise(resolve => {
        const found = { location: { lat: 0, lng: 0 }, ad_info: { adcode: codes[name] ?? '' } }
        waiting[name] = () => resolve(codes[name] ? [undefined, found] : [{}, undefined])
      }),
  )
  return waiting
}

beforeEach(() => {
  setActivePinia(createPinia())
  useLocationStore().SET_USER_LOCATION({ name: '北京市', ad_info: { adcode: '110100' } })
})

test.each([
  { picks: ['深圳市'], answers: ['深圳市'], adcode: '440300' },
  { picks: ['无名市'], answers: ['无名市'], adcode: undefined },
  { picks: ['深圳市', '广州市'], answers: ['广州市', '深圳市'], adcode: '440100' },
  { picks: ['北京市'], answers: ['北京市'], adcode: '110100' },
])('after $picks the city has its own code or none: $adcode', async ({ picks, answers, adcode }) => {
  const waiting = slowMap()
  const chosen = picks.map(chooseCity)
  answers.forEach(name => waiting[name]!())
  await Promise.all(chosen)
  const { name, ad_info } = useLocationStore().userLocation
  expect([name, ad_info?.adcode]).toEqual([picks.at(-1), adcode])
})

test('locating that ends after the user has picked a city does not undo the choice', async () => {
  const address_component = { province: '上海市', city: '上海市', district: '黄浦区' }
  vi.mocked(reverseGeocode).mockResolvedValue([undefined, { address_component } as never])
  const here = useHere()
  await here.locate()
  expect([here.city.value, useLocationStore().userLocation.name]).toEqual(['上海市', '上海市'])

  const locating = here.locate()
  here.stop()
  useLocationStore().SET_USER_LOCATION_NAME('深圳市')
  await locating
  expect(useLocationStore().userLocation.name).toBe('深圳市')
})
