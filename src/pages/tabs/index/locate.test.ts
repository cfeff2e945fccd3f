import { beforeEach, expect, test, vi } from 'vitest'
import { bus } from '@/platform/bus'
import { getLocation } from '@/platform/location'
import { type LocatedPlace, reverseGeocode } from '@/platform/map'
import { getSetting, openSetting } from '@/platform/permission'
import { useCityInfoStore } from '@/store'
import { restart } from '@/store/fakeServices'
import { locate } from './locate'

vi.mock('@/platform/location')
vi.mock('@/platform/map')
vi.mock('@/platform/permission')

const place: LocatedPlace = {
  location: { lat: 39.99, lng: 116.48 },
  address: '阜安东大街10号',
  address_component: { province: '北京市', city: '北京市', district: '朝阳区' },
  ad_info: { adcode: '110105', province: '北京市', city: '北京市', district: '朝阳区' },
  address_reference: { landmark_l2: { title: '望川国际中心' } },
}
const settings = (allowed?: boolean) => ({ authSetting: { 'scope.userLocation': allowed } })
const changed = vi.fn()
bus.on('changeCity', changed)

beforeEach(() => {
  localStorage.clear()
  restart()
  changed.mockClear()
  vi.mocked(getLocation).mockResolvedValue({ latitude: 39.99, longitude: 116.48, accuracy: 10 })
  vi.mocked(reverseGeocode).mockResolvedValue([undefined, place])
})

test('who cannot be located is in Beijing, and can try again', async () => {
  vi.mocked(getLocation).mockRejectedValue({ errMsg: 'getLocation:fail auth deny' })
  vi.mocked(getSetting).mockResolvedValue(settings(false))
  vi.mocked(openSetting).mockResolvedValue(settings(false))
  await locate()
  const city = useCityInfoStore()
  expect([city.positionCity, changed.mock.calls.length]).toEqual([{ name: '北京市', ad_info: { adcode: '110100' } }, 1])

  // they have opened the settings and allowed it there
  vi.mocked(getLocation).mockResolvedValue({ latitude: 39.99, longitude: 116.48, accuracy: 10 })
  await locate()
  expect(city.positionCity.fullname).toBeUndefined()
  vi.mocked(openSetting).mockResolvedValue(settings(true))
  await locate()
  expect(city.positionCity).toMatchObject({ fullname: '望川国际中心', ad_info: { adcode: '110105' } })
})
