import { Capacitor } from '@capacitor/core'
import { ChatApp, hasChatApp, type SharedCard } from './chatApp'
import { barAddress, currentPage, type Page, parseQueryText } from './pages'
import { decoratePromise, type ResultPair } from './result'
import { openLayer } from './standIns/layers'

export interface ShareService {
  id: 'weixin'
  description: string
}

/** The services that the app can share with; "weixin" also opens mini programs. */
export async function listShareServices(): Promise<ShareService[]> {
  // in a browser, a sheet of the app takes WeChat's place
  const present = !Capacitor.isNativePlatform() || (await hasChatApp())
  return present ? [{ id: 'weixin', description: '微信' }] : []
}

export interface ShareOutcome {
  errMsg: string
}

/** Sends a card to a chat that the user chooses. A browser shares the page's web address instead. */
export async function shareToChat(card: SharedCard): Promise<ResultPair<ShareOutcome>> {
  const fail = (reason: string): ResultPair<ShareOutcome> => [{ errMsg: `share:fail ${reason}` }, undefined]
  if (Capacitor.isNativePlatform()) {
    if (!(await hasChatApp())) return fail('not installed')
    const [error] = await decoratePromise(ChatApp.share(card))
    return error ? fail((error as Partial<Error>).message ?? 'cancel') : [undefined, { errMsg: 'share:ok' }]
  }
  const [path = '', query = ''] = card.miniProgram.path?.replace(/^\//, '').split(/\?(.*)/s) ?? []
  const url = window.location.href.replace(/#.*|$/, barAddress({ route: path, query: parseQueryText(query) }))
  const shared = await openLayer<boolean>(() => import('./standIns/ShareSheet.vue'), { ...card, url })
  return shared ? [undefined, { errMsg: 'share:ok' }] : fail('cancel')
}

const withheld = new WeakSet<Page>()

/** Forbids to share a page, for instance a voucher that belongs to one person. */
export function hideShareMenu(page = currentPage()) {
  if (page) withheld.add(page)
}
export const mayShare = (page = currentPage()) => !!page && !withheld.has(page)
