import { Capacitor } from '@capacitor/core'
import { envConfig } from '../config/env'
import { decoratePromise } from './result'

export interface SystemInfo {
  platform: 'ios' | 'android' | 'other'
  brand: string
  model: string
  /** name and version, such as "iOS 17.4" */
  system: string
  osName: string
  osVersion: string
  deviceBrand: string
  deviceModel: string
  deviceOrientation: 'portrait' | 'landscape'
  /** px */
  statusBarHeight: number
  safeAreaBottom: number
  /** the app's own frame, in px */
  windowWidth: number
  windowHeight: number
  screenWidth: number
  screenHeight: number
  safeArea: { top: number; bottom: number; height: number }
  pixelRatio: number
  devicePixelRatio: number
  /** version of the web view that shows the app */
  SDKVersion: string
}

interface Maker {
  brand: string
  model: string
}
/** what only the phone itself can tell; known once it has been asked */
let maker: Maker | undefined

function readAgent(agent: string) {
  const apple = /(iPhone|iPad|iPod)[^)]*? OS ([\d_]+)/.exec(agent)
  if (apple) return { platform: 'ios' as const, name: 'iOS', version: apple[2]!.replace(/_/g, '.'), model: apple[1]! }
  const android = /Android ([\d.]+)(?:; (?:[a-z]{2}-[a-z]{2}; )?([^;)]+?))?(?: Build[^)]*)?[;)]/i.exec(agent)
  if (android) return { platform: 'android' as const, name: 'Android', version: android[1]!, model: android[2] ?? '' }
  const desktop = /(Windows NT|Mac OS X|Linux)[ ]?([\d._]*)/.exec(agent)
  return {
    platform: 'other' as const,
    name: desktop?.[1] ?? '',
    version: desktop?.[2]?.replace(/_/g, '.') ?? '',
    model: '',
  }
}

/** Heights of the phone's status bar and home indicator, as the styles know them. */
function readInsets() {
  const probe = document.createElement('div')
  probe.style.cssText =
    'position:absolute;visibility:hidden;height:0;border:solid;border-width:var(--status-bar) 0 var(--safe-bottom)'
  document.body.append(probe)
  const { borderTopWidth, borderBottomWidth } = getComputedStyle(probe)
  probe.remove()
  return { top: parseFloat(borderTopWidth) || 0, bottom: parseFloat(borderBottomWidth) || 0 }
}

export function getSystemInfo(): SystemInfo {
  const agent = readAgent(navigator.userAgent)
  const { brand, model } = maker ?? { brand: agent.platform === 'ios' ? 'Apple' : '', model: agent.model }
  const frame = document.getElementById('app') ?? document.documentElement
  const [width, height] = [frame.clientWidth, frame.clientHeight]
  const insets = readInsets()
  return {
    platform: agent.platform,
    brand,
    model,
    system: `${agent.name} ${agent.version}`.trim(),
    osName: agent.platform === 'other' ? agent.name.toLowerCase() : agent.platform,
    osVersion: agent.version,
    deviceBrand: brand,
    deviceModel: model,
    deviceOrientation: window.innerWidth > window.innerHeight ? 'landscape' : 'portrait',
    statusBarHeight: insets.top,
    safeAreaBottom: insets.bottom,
    windowWidth: width,
    windowHeight: height,
    screenWidth: width,
    screenHeight: height,
    safeArea: { top: insets.top, bottom: height - insets.bottom, height: height - insets.top - insets.bottom },
    pixelRatio: window.devicePixelRatio,
    devicePixelRatio: window.devicePixelRatio,
    SDKVersion: /(?:Chrome|Version)\/([\d.]+)/.exec(navigator.userAgent)?.[1] ?? '',
  }
}

/** The system information, with maker and model as the phone itself names them. */
export async function readSystemInfo() {
  if (Capacitor.isNativePlatform() && !maker) {
    const { Device } = await import('@capacitor/device')
    const [, info] = await decoratePromise(Device.getInfo())
    if (info) maker = { brand: info.manufacturer, model: info.model }
  }
  return getSystemInfo()
}

/** Version of the app. */
export const getAccountInfo = () => ({ version: envConfig.VUE_APP_MP_VERSION })
