import { previewImage } from '@/platform/preview'
import { setStorageSync } from '@/platform/storage'
import { envConfig } from '@/config/env'
import { push } from '@/utils/router'
import type { WidgetLink } from './types'

const namedPages: Record<string, string> = {
  ShopIndex: '/pages/tabs/index',
  UserCenter: '/pages/tabs/center',
  Cart: '/app/mall/page/buyCar',
  MicroPage: '/views/topic/index',
  GoodsSpike: '/app/mall/page/secondsKill',
  GoodsItem: '/app/mall/page/goodsDetail',
}

/** Live rooms and other plug-ins of the mini program. */
const isPlugin = (url: string) =>
  /^plugin(-private)?:|__plugin__/.test(url) ||
  (envConfig.VUE_APP_LIVE_APPID !== '' && url.includes(envConfig.VUE_APP_LIVE_APPID))

const loadWechat = async () => (await import('@/utils/wechat')).wechat

function openPage(path: string | undefined, query?: WidgetLink['query']) {
  if (!path) return
  if (isPlugin(path)) void loadWechat().then(wechat => wechat.guideMiniProgram())
  else push({ path, query: query ?? undefined })
}

function openWeb(url: string, query?: WidgetLink['query']) {
  setStorageSync('adUrl', url)
  openPage('/app/webbox/index', query)
}

const openMiniProgram = (id: string, url: string) =>
  void loadWechat().then(wechat => wechat.launchMiniProgram({ id, url }))

/** Follows a link of a topic. A link without a target does nothing. */
export function navigateToPage(link?: WidgetLink | null) {
  const { type, url = '', query, appId = '' } = link ?? {}
  if (type === 'name') openPage(Object.hasOwn(namedPages, url) ? namedPages[url] : undefined, query)
  else if (type === 'mp') openPage(url, query)
  else if (type === 'web') openWeb(url, query)
  else if (type === 'image') previewImage({ urls: [url] })
  else if (type === 'mpo') openMiniProgram(appId, url)
  else if (type === 'video') void loadWechat().then(wechat => wechat.guideMiniProgram())
}

/** Follows the link of an anchor, which writes another mini program as "mp://id/path" and knows no names. */
export function followAnchor(link?: WidgetLink | null) {
  const { type, url = '' } = link ?? {}
  const [, appId, path] = /^mp:\/\/([^/]+)(\/.*)?$/.exec(url) ?? []
  if (type === 'mpo' && appId) openMiniProgram(appId, path ?? '')
  else if (type === 'mp' || type === 'web' || type === 'image') navigateToPage({ type, url })
}

/** The chat plug-in that stands behind a channel of the customer service. */
export function transferContact(channel: string | number): string | number {
  return { 432: 110333, 433: 110333, 434: 110323 }[channel] ?? channel
}
