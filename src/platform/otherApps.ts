import { Capacitor } from '@capacitor/core'
import { getSystemInfo } from './device'
import { showModal, showToast } from './feedback'
import type { PointLike } from './map'
import { decoratePromise, type ResultPair } from './result'
import { readBill } from './standIns/bill'
import { openLayer } from './standIns/layers'
import { sandboxed } from './standIns/sandboxed'

/* What other apps of the phone do for this one: they open web pages, dial, navigate and show documents. */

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
  // a service that knows no place writes none, or zeros
  if (!latitude || !longitude) return showToast('无效的经纬度')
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
