import { sandboxed } from './standIns/sandboxed'

export interface WebFrame {
  src: string
  /** what the page may do, as the frame's `sandbox` attribute says it */
  rights: string
  /** can be opened in the phone's browser as well */
  isPublic: boolean
}

const ISOLATED = 'allow-scripts allow-forms allow-modals'
/** A public page works as in any browser, with its own cookies and windows, but cannot navigate or script the app. */
const PUBLIC = `${ISOLATED} allow-same-origin allow-popups allow-popups-to-escape-sandbox allow-downloads`

/**
 * How an external web page shows inside the app; nothing for an address that must not open there: only http and https
 * lead to web pages, and a page of the app's own origin could read all data of the app.
 */
export function webFrame(address: string): WebFrame | undefined {
  // a build without settings has no host for the site: the sandbox draws its pages, isolated from the app
  if (/^\/(?!\/)/.test(address) && sandboxed())
    return { src: `/sandbox/web-page?address=${encodeURIComponent(address)}`, rights: ISOLATED, isPublic: false }
  try {
    const { protocol, origin, href } = new URL(address)
    const isForeign = /^https?:$/.test(protocol) && origin !== window.location.origin
    return isForeign ? { src: href, rights: PUBLIC, isPublic: true } : undefined
  } catch {
    return undefined
  }
}
