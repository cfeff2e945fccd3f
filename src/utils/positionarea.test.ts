import { beforeEach, expect, test, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { getLocation, isLocationRefusal, isLocationServiceOn } from '@/platform/location'
import { type LocatedPlace, reverseGeocode } from '@/platform/map'
import { currentPage, type Page } from '@/platform/pages'
import { openSetting } from '@/platform/permission'
import { getStorageSync } from '@/platform/storage'
import '@/store/pinia'
import { useCityInfoStore } from '@/store/cityInfo'
import { useLocationStore } from '@/store/location'
import { useRootStore } from '@/store/root'
import { getLocationInfo } from './positionarea'

vi.mock('@/platform/location')
vi.mock('@/platform/map')
vi.mock('@/platform/permission')
vi.mock('@/platform/pages', async original => ({
  ...(await original<typeof import('@/platform/pages')>()),
  currentPage: vi.fn(),
}))

const place: LocatedPlace = {
  location: { lat: 39.996, lng: 116.48 },
  address: '北京市朝阳区阜安东大街10号',
  address_component: { province: '北京市', city: '北京市', district: '朝阳区' },
  ad_info: { adcode: '110105', province: '北京市', city: '北京市', district: '朝阳区' },
  address_reference: { landmark_l2: { title: '望川国际中心' } },
}
const before = { name: '上海市', fullname: '人民广场' }

beforeEach(() => {
  localStorage.clear()
  feedback.toast = undefined
  feedback.modals = []
  useRootStore().SET_REAL_TIME_POSITION(null)
  const city = useCityInfoStore()
  city.SET_POSITION_CITY({ ...before })
  city.SET_CITY_INFO({ ...before })
  city.SET_IS_REFUSE(true)
  useLocationStore().$patch({ isPosition: true, isPhoneOpenPosition: true })
  vi.mocked(getLocation).mockResolvedValue({ latitude: 39.996, longitude: 116.48, accuracy: 10 })
  vi.mocked(reverseGeocode).mockResolvedValue([undefined, place])
  vi.mocked(isLocationRefusal).mockReturnValue(false)
  vi.mocked(isLocationServiceOn).mockResolvedValue(true)
  vi.mocked(openSetting).mockClear()
})

test('a located place replaces the one before, everywhere it is kept', async () => {
  useLocationStore().SET_IS_POSITION(false)
  await getLocationInfo()
  const city = useCityInfoStore()
  expect(city.positionCity).toMatchObject({ name: '北京市', fullname: '望川国际中心', ad_info: { adcode: '110105' } })
  expect(city.cityInfo).toEqual(city.positionCity)
  expect(JSON.parse(getStorageSync<string>('positionCity')!)).toEqual(city.positionCity)
  expect([city.isRefuse, useLocationStore().isPosition, getStorageSync('getLocation')]).toEqual([
    false,
    true,
    'success',
  ])
})

test('a place for the moment leaves the chosen one alone', async () => {
  await getLocationInfo({ from: 'realTimePosition' })
  expect(useRootStore().realTimePosition).toMatchObject({ fullname: '望川国际中心' })
  expect(useCityInfoStore()).toMatchObject({ positionCity: before, isRefuse: true })
})

test.each([
  ['the user refuses', { refused: true, off: false, isPosition: true, toast: undefined, modals: 0 }],
  [
    'the phone is asked too often',
    { refused: false, off: false, isPosition: false, toast: '频繁获取次数过多，稍后再试', modals: 0 },
  ],
  ['the location service is off', { refused: false, off: true, isPosition: false, toast: undefined, modals: 1 }],
])(
  'when %s, the place stays and the user learns what to do',
  async (_, { refused, off, isPosition, toast, modals }) => {
    vi.mocked(getLocation).mockRejectedValue({ errMsg: 'getLocation:fail' })
    vi.mocked(isLocationRefusal).mockReturnValue(refused)
    vi.mocked(isLocationServiceOn).mockResolvedValue(!off)
    void getLocationInfo()
    await vi.waitFor(() => expect(feedback.modals).toHaveLength(modals))
    await new Promise(resolve => setTimeout(resolve))
    expect(feedback.toast?.text).toBe(toast)
    expect(useLocationStore()).toMatchObject({ isPosition, isPhoneOpenPosition: !off })
    expect(useCityInfoStore().positionCity).toEqual(before)
    expect(openSetting).not.toHaveBeenCalled()
  },
)

test('a failure after a tap leads to the settings', async () => {
  vi.mocked(getLocation).mockRejectedValue({ errMsg: 'getLocation:fail' })
  await getLocationInfo({ type: 'initiative' })
  expect(openSetting).toHaveBeenCalled()
  expect(useLocationStore().isPosition).toBe(true)
})

test('whoever has left before the phone gives up stays where they are', async () => {
  vi.mocked(getLocation).mockRejectedValue({ errMsg: 'getLocation:fail timeout' })
  vi.mocked(currentPage).mockReturnValueOnce({} as Page)
  await getLocationInfo({ type: 'initiative' })
  expect(openSetting).not.toHaveBeenCalled()
})

test('a place that the user chooses while the phone is being located stays', async () => {
  const city = useCityInfoStore()
  vi.mocked(reverseGeocode).mockImplementation(async () => {
    city.SET_POSITION_CITY({ name: '杭州市', fullname: '花坞北里' })
    return [undefined, place]
  })
  await getLocationInfo()
  expect(city.positionCity.fullname).toBe('花坞北里')
  expect(city.cityInfo).toEqual(before)
})

test('a point that the map service does not know changes no place', async () => {
  vi.mocked(reverseGeocode).mockResolvedValue([{ message: '' }, undefined])
  await getLocationInfo()
  expect(useCityInfoStore()).toMatchObject({ positionCity: before, isRefuse: true })
  expect(useLocationStore().isPosition).toBe(false)
})
