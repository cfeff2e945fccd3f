import { Capacitor } from '@capacitor/core'
import type { ConnectionStatus } from '@capacitor/network'
import { envConfig } from '../config/env'
import { showModal } from './feedback'
import type { PointLike } from './map'
import { decoratePromise, type ResultPair } from './result'
import { readBill } from './standIns/bill'
import { openLayer } from './standIns/layers'
import { sandboxed } from './standIns/sandboxed'

// --------------------------------------------------------------------------------------------------------- information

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

// ------------------------------------------------------------------------------------------------------------- network

export interface NetworkState {
  isConnected: boolean
  /** "wifi", "cellular", "none" or "unknown" */
  networkType: string
}

const networkState = ({ connected, connectionType }: ConnectionStatus): NetworkState => ({
  isConnected: connected,
  networkType: connectionType,
})

export async function getNetworkType() {
  const { Network } = await import('@capacitor/network')
  return networkState(await Network.getStatus())
}

/** Calls the listener whenever the connection changes, until the returned function is called. */
export function onNetworkStatusChange(listener: (state: NetworkState) => void) {
  const handle = import('@capacitor/network').then(({ Network }) =>
    Network.addListener('networkStatusChange', status => listener(networkState(status))),
  )
  return () => void handle.then(({ remove }) => remove())
}

// ----------------------------------------------------------------------------------------------------------- clipboard

/** Puts a text on the clipboard. Answers whether it is there. */
export async function setClipboard(text: string | number) {
  const string = String(text)
  const { Clipboard } = await import('@capacitor/clipboard')
  return Clipboard.write({ string }).then(
    () => true,
    () => copyByHand(string),
  )
}

/** For a browser that gives the clipboard to secure pages only. */
function copyByHand(text: string) {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position:fixed;top:0;opacity:0'
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  return copied
}

// ---------------------------------------------------------------------------------------------------------- other apps

/** Kinds of addresses that the app hands to others: web pages, calls and messages, the pay apps. */
const outside = /^(https?|tel|sms|mailto|geo|maps|alipays?|weixin):/i

/**
 * Opens an address with the app of the phone that serves it, a web page in the phone's browser. Answers whether it
 * could be opened.
 */
export async function openAddress(url: string): Promise<boolean> {
  if (!outside.test(url)) return false
  if (Capacitor.isNativePlatform()) {
    const { AppLauncher } = await import('@capacitor/app-launcher')
    const [, answer] = await decoratePromise(AppLauncher.openUrl({ url }))
    return answer?.completed ?? false
  }
  const isWeb = /^https?:/i.test(url)
  const isAlipay = /^alipays?:/i.test(url)
  const bill = isWeb || isAlipay ? await readBill(url) : undefined
  if (bill || (isAlipay && sandboxed()))
    await openLayer(() => import('./standIns/OtherApp.vue'), { name: '支付宝', path: url, bill }, { otherApp: true })
  else if (isWeb) await openWindow(url)
  else window.location.assign(url)
  return true
}

/** Opens a new window. Where the browser forbids it, the user gets a link to tap. */
async function openWindow(url: string, text?: string) {
  const page = window.open(url, '_blank')
  if (page) page.opener = null
  else await openLayer(() => import('./standIns/LinkSheet.vue'), { url, text })
}

/** Dials a number; a device without a phone shows it. */
export async function makePhoneCall(phone: string | number) {
  const number = String(phone).replace(/[^\d+*#,]/g, '')
  if (!number) return
  const asks = getSystemInfo().platform === 'other'
  if (asks && (await showModal({ content: String(phone), confirmText: '呼叫' })) !== 'confirm') return
  await openAddress(`tel:${encodeURIComponent(number)}`)
}

/** A place to show on the phone's map. */
export type MapPlace = Extract<PointLike, { latitude: unknown }> & { name?: string; address?: string; scale?: number }

/** Shows a place on a map of its own, from where the phone's navigation can take over. */
export async function openMap(place: MapPlace) {
  const [latitude, longitude] = [Number(place.latitude), Number(place.longitude)]
  if (!Number.isFinite(latitude) || !Number.isFinite(longitude)) return
  await openLayer(() => import('./standIns/PlacePage.vue'), { ...place, latitude, longitude })
}

/** Opens a document, such as a PDF, that was downloaded or stands on the web. */
export async function openDocument(path: string): Promise<ResultPair<true>> {
  const open = Capacitor.isNativePlatform() ? openOnPhone(path) : openWindow(path, '打开文件')
  const [error] = await decoratePromise(open)
  return error ? [error, undefined] : [undefined, true]
}

/** The phone's apps cannot read the web view's files: the document is stored for them first. */
async function openOnPhone(path: string) {
  const [{ Directory, Filesystem }, { Share }, { base64Of, fileName }] = await Promise.all([
    import('@capacitor/filesystem'),
    import('@capacitor/share'),
    import('./tempFiles'),
  ])
  const response = await fetch(path)
  if (!response.ok) throw new Error(`status ${response.status}`)
  const data = await base64Of(await response.blob())
  const { uri } = await Filesystem.writeFile({ path: fileName(path), data, directory: Directory.Cache })
  await Share.share({ files: [uri] })
}
