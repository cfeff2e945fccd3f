import { computed, shallowRef } from 'vue'
import { useLatest } from '@/hooks/guards'
import { bus } from '@/platform/bus'
import { geocode, reverseGeocode } from '@/platform/map'
import { getSetting } from '@/platform/permission'
import { decoratePromise, type ResultPair } from '@/platform/result'
import { setStorageSync } from '@/platform/storage'
import { useLocationStore } from '@/store/location'
import type { Position } from '@/store/types'
import { $api } from '@/utils/api'
import { $http, type GatewayReply } from '@/utils/appRequest'
import { getLocationInfo } from '@/utils/positionarea'
import { push } from '@/utils/router'
import { wechat } from '@/utils/wechat'

export const hotCities = ['北京市', '上海市', '深圳市', '广州市']

interface HospitalCity {
  letter: string
  hospitalCity: string
}

/** The cities in which the group has hospitals. The page shows a failure itself, so there is no toast. */
export async function listHospitalCities(): Promise<ResultPair<{ rows: HospitalCity[]; more: false }>> {
  const [error, reply] = await decoratePromise(
    $http.get<GatewayReply<HospitalCity[]>>($api.findAllCity, {}, { hideError: true }),
  )
  return error ? [error, undefined] : [undefined, { rows: reply.result, more: false }]
}

/** The city where the phone is. It counts as the chosen one until the user picks another. */
export function useHere() {
  const location = useLocationStore()
  const place = shallowRef<Position>()
  const state = shallowRef<'locating' | 'found' | 'failed'>('locating')
  // a slow answer must not undo what the user has picked meanwhile
  const latest = useLatest()

  /** With `ask` the user is asked for the permission, without which nothing is found. */
  async function locate({ ask = false } = {}) {
    const isLatest = latest()
    state.value = 'locating'
    if (ask && !(await getSetting()).authSetting['scope.userLocation']) await getLocationInfo()
    const [, point] = await decoratePromise(wechat.getLocation())
    const [, found] = point ? await reverseGeocode(point) : []
    if (!isLatest()) return
    if (found) {
      place.value = { ...found, name: found.address_component.city }
      location.SET_USER_LOCATION({ ...place.value })
    }
    state.value = place.value?.name ? 'found' : 'failed'
  }
  return { city: computed(() => place.value?.name ?? ''), state, locate, stop: latest }
}

/** Makes a city the chosen one. Its code comes later, from the map service. */
export async function chooseCity(name: string) {
  const location = useLocationStore()
  setStorageSync('userLocal', name)
  // what is sold and where depends on the code: that of another city would be wrong under this name
  if (name !== location.userLocation.name) location.SET_USER_LOCATION({ ...location.userLocation, name, ad_info: {} })
  bus.emit('changeCity')
  const [, found] = await geocode(name)
  if (found && location.userLocation.name === name)
    location.SET_USER_LOCATION({ ...location.userLocation, ad_info: { adcode: found.ad_info.adcode } })
}

/** Returns to the page that has opened the list of cities, if it has stored its route, else to the home tab. */
export function leave() {
  const { page, query } = useLocationStore().prePath as { page?: string; query?: Record<string, string> }
  push(page ? { path: page, query } : { path: '/pages/tabs/index', isTab: true })
}
