import { sandboxed } from './standIns/sandboxed'

export interface WebFrame {
  src: string
  /** what the page may do, as the frame's `sandbox` attribute says it */
  rights: string
  /** can be opened in the phone's browser as well */
  isPublic: boolean
}

const ALONE = 'allow-scripts allow-forms allow-modals'
/** It lives as in any browser, with its own cookies and windows, but can neither leave its frame nor steer the app. */
const FOREIGN = `${ALONE} allow-same-origin allow-popups allow-popups-to-escape-sandbox allow-downloads`

/**
 * How a web page of others shows inside the app; nothing for an address that must not: only http and https lead to web
 * pages, and a page of the app's own origin would have all that the app has.
 */
export function webFrame(address: string): WebFrame | undefined {
  // a site that the build has no host for: the sandbox draws its pages, cut off from the app
  if (/^\/(?!\/)/.test(address) && sandboxed())
    return { src: `/sandbox/web-page?address=${encodeURIComponent(address)}`, rights: ALONE, isPublic: false }
  try {
    const { protocol, origin, href } = new URL(address)
    const isForeign = /^https?:$/.test(protocol) && origin !== window.location.origin
    return isForeign ? { src: href, rights: FOREIGN, isPublic: true } : undefined
  } catch {
    return undefined
  }
}
