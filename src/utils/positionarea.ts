import { showModal, showToast } from '@/platform/feedback'
import { getLocation, isLocationRefusal, isLocationServiceOn } from '@/platform/location'
import { type LocatedPlace, reverseGeocode } from '@/platform/map'
import { currentPage } from '@/platform/pages'
import { openSetting } from '@/platform/permission'
import { decoratePromise } from '@/platform/result'
import { setStorageSync } from '@/platform/storage'
import { useCityInfoStore } from '@/store/cityInfo'
import { useLocationStore } from '@/store/location'
import { useRootStore } from '@/store/root'
import type { Position } from '@/store/types'

interface LocatingOptions {
  /** keeps the place apart from the one that the user has chosen */
  from?: 'realTimePosition'
  /** the user has asked for it by a tap */
  type?: 'initiative'
  /** the page's dialog on the use of the position */
  dialogRef?: unknown
}

/** A place as the app shows it: the landmark next to it, else its address. */
export const positionOf = (place: LocatedPlace): Position => ({
  // the map service leaves fields out
  name: (place as Partial<LocatedPlace>).address_component?.city,
  fullname: place.address_reference ? (place.address_reference.landmark_l2?.title ?? '') : place.address,
  ...place,
})

/** Locates the phone and keeps the place in the store. Reports its failures to the user itself. */
export async function getLocationInfo({ from, type }: LocatingOptions = {}) {
  const page = currentPage()
  const flags = useLocationStore()
  const wasLocated = flags.isPosition
  const cities = useCityInfoStore()
  const { positionCity, cityInfo } = cities
  const [error, point] = await decoratePromise(getLocation())
  setStorageSync('getLocation', error ? 'fail' : 'success')

  if (error) {
    // a phone may look for its position for 10 s, and who has left meanwhile stays where they are
    const hasLeft = currentPage() !== page
    if (type === 'initiative') {
      if (!hasLeft) await openSetting()
      return
    }
    if (isLocationRefusal(error)) return
    if (wasLocated) flags.SET_IS_POSITION(false)
    if (await isLocationServiceOn()) return showToast('频繁获取次数过多，稍后再试')
    flags.SET_PHONE_IS_POSITION(false)
    if (hasLeft) return
    await showModal({
      title: '温馨提示',
      content: '请在手机设置-隐私-定位服务中开启定位，并允许Tavro宠物访问位置信息',
      showCancel: false,
      confirmText: '我知道了',
    })
    return
  }

  flags.SET_PHONE_IS_POSITION(true)
  const [unknown, place] = await reverseGeocode(point)
  if (unknown) {
    if (wasLocated) flags.SET_IS_POSITION(false)
    cities.SET_IS_REFUSE(true)
    if (type === 'initiative') showToast('定位失败，请稍后再试')
    return
  }
  if (!wasLocated) flags.SET_IS_POSITION(true)
  const position = positionOf(place)
  if (from === 'realTimePosition') return useRootStore().SET_REAL_TIME_POSITION(position)
  cities.SET_IS_REFUSE(false)
  // the user may have chosen another place or city meanwhile
  if (cities.positionCity !== positionCity) return
  cities.SET_POSITION_CITY(position)
  setStorageSync('positionCity', JSON.stringify(position))
  if (cities.cityInfo === cityInfo) cities.SET_CITY_INFO(structuredClone(position))
}

/** Locates the phone without making the caller wait; the result arrives in the store. */
export const reLocation = (options?: LocatingOptions) => void getLocationInfo(options)
