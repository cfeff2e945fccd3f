import { bus } from '@/platform/bus'
import { reverseGeocode } from '@/platform/map'
import { getSetting, openSetting } from '@/platform/permission'
import { decoratePromise } from '@/platform/result'
import { getStorageSync, removeStorageSync } from '@/platform/storage'
import { useCityInfoStore } from '@/store/cityInfo'
import type { Position } from '@/store/types'
import { positionOf } from '@/utils/positionarea'
import { wechat } from '@/utils/wechat'

/** The place of a user who cannot be located. It has no full name, so that the page goes on offering to locate them. */
const BEIJING: Position = { name: '北京市', ad_info: { adcode: '110100' } }

/**
 * After a failure the app no longer locates the user. A user who asks for it lifts that here, in the settings if they
 * had refused the permission.
 */
async function allowAgain() {
  if (getStorageSync('getLocation') !== 'fail') return
  const isRefused = async (setting: ReturnType<typeof getSetting>) =>
    (await setting).authSetting['scope.userLocation'] === false
  if ((await isRefused(getSetting())) && (await isRefused(openSetting()))) return
  removeStorageSync('getLocation')
}

async function findPlace(): Promise<Position> {
  await allowAgain()
  const [failure, point] = await decoratePromise(wechat.getAppLocation())
  if (failure) return BEIJING
  const [, place] = await reverseGeocode(point)
  return place ? positionOf(place) : BEIJING
}

/** Locates the user at their request, and informs all pages by the event "changeCity". */
export async function locate() {
  const cities = useCityInfoStore()
  const before = cities.positionCity
  const place = await findPlace()
  // the user may have chosen a place meanwhile
  if (cities.positionCity === before) cities.SET_POSITION_CITY(structuredClone(place))
  bus.emit('changeCity')
}
