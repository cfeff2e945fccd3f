import { getAccountInfo, readSystemInfo } from '@/platform/device'
import { getNetworkType } from '@/platform/network'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'

/** JSON as a request header, which can hold Latin letters only: all others are escaped. */
export const headerText = (record: object) =>
  JSON.stringify(record).replace(
    /[^\u0020-\u00ff]/g,
    character => `\\u${character.charCodeAt(0).toString(16).padStart(4, '0')}`,
  )

/** The user's phone and app version, for the service that reads the feedback. Unknown values are left out. */
export async function readClientInfo() {
  const [, system] = await decoratePromise(readSystemInfo())
  const [, network] = await decoratePromise(getNetworkType())
  const { version } = getAccountInfo()
  return headerText({
    os: system?.osName,
    osVersion: system?.osVersion,
    version,
    network: network?.networkType,
    deviceSeries: system?.deviceModel,
    deviceBrand: system?.deviceBrand,
    resolution:
      system &&
      [system.windowWidth, system.windowHeight].map(size => Math.round(size * system.devicePixelRatio)).join('*'),
    openId: useRootStore().userinfo.openId,
    appletVersion: version,
    sdkVersion: system?.SDKVersion,
  })
}
