import { bus } from '@/platform/bus'
import { reverseGeocode } from '@/platform/map'
import { getSetting, openSetting } from '@/platform/permission'
import { decoratePromise } from '@/platform/result'
import { getStorageSync, removeStorageSync } from '@/platform/storage'
import { useCityInfoStore } from '@/store/cityInfo'
import type { Position } from '@/store/types'
import { positionOf } from '@/utils/positionarea'
import { wechat } from '@/utils/wechat'

/** Where somebody is who cannot be located. It has no full name, so that the offer to locate them stays. */
const BEIJING: Position = { name: '北京市', ad_info: { adcode: '110100' } }

/** After a failure nobody is asked again by itself. Who wants to be located now can change that, if need be in the settings. */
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
  const [unknown, place] = failure ? [failure] : await reverseGeocode(point)
  return unknown || !place ? BEIJING : positionOf(place)
}

/** Locates the user, who has asked for it, and tells all pages. */
export async function locate() {
  useCityInfoStore().SET_POSITION_CITY(structuredClone(await findPlace()))
  bus.emit('changeCity')
}
