import { push } from './router'

/** A page of another mini program. */
export interface OutMiniTarget {
  appId: string
  path: string
  isOutMini: true
}

const schemes: Record<string, (rest: string, link: string) => string | OutMiniTarget> = {
  https: (_, link) => `/app/webbox/index?weburl=${encodeURIComponent(link)}`,
  wepage: query => `/views/topic/index?${query}`,
  mini: path => `/${path}`,
  outmini: target => {
    const [appId, ...path] = target.split('|')
    return { appId, path: path.join('|'), isOutMini: true }
  },
}

/** Where a link of the servers leads: a page of the app, another mini program, or nowhere. */
export function normalizeUrl(link?: string | null) {
  if (!link) return undefined
  const [scheme, ...rest] = link.split('://')
  if (Object.hasOwn(schemes, scheme)) return schemes[scheme](rest.join('://'), link)
  console.error('不支持的协议', scheme, link)
  return undefined
}

/** Opens a link of the servers. */
export function openUrl(link?: string | null) {
  const target = normalizeUrl(link)
  if (typeof target === 'string') push(target)
  else if (target) {
    const { appId: id, path: url } = target
    void import('./wechat').then(({ wechat }) => wechat.launchMiniProgram({ id, url }))
  }
}
