import { App as Phone } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { watch } from 'vue'
import { currentPage, foreground, type PageQuery, parseQueryText, pressBack, startPages } from './pages'

export interface EntryOptions {
  /** the page that the app was opened at, without a leading slash */
  path: string
  query: PageQuery
  /** how the app was opened; 1001 is the plain start */
  scene: number
}

interface AppHandlers {
  /** once per start */
  launch: (options: EntryOptions) => unknown
  /** at the start and on every return to the front */
  show: (options: EntryOptions) => unknown
  hide: () => unknown
}

/** whether the phone shows this app, and whether a layer over it stands for another app */
let inFront = true
let covered = false
let visible = true
let tell = (now: boolean) => foreground(now)

function turn() {
  const now = inFront && !covered
  if (now === visible) return
  visible = now
  tell(now)
}

/** A layer that stands for another app opens or closes: for app and pages the user goes there and comes back. */
export function coverApp(now: boolean) {
  covered = now
  turn()
}

/** Opens the first page and tells the app root when the app starts, comes to the front and leaves it. */
export async function startApp({ launch, show, hide }: AppHandlers) {
  const page = await startPages()
  const entry: EntryOptions = { path: page.route, query: page.query, scene: 1001 }
  launch(entry)
  show(entry)

  tell = now => {
    if (now) show({ ...entry, path: currentPage()?.route ?? entry.path, query: {} })
    else hide()
    foreground(now)
  }
  const come = (now: boolean) => {
    inFront = now
    turn()
  }
  if (!Capacitor.isNativePlatform()) {
    // rows and pages that a finger swipes and pulls follow the mouse where there is no finger
    if (!('ontouchstart' in window)) void import('@vant/touch-emulator')
    document.addEventListener('visibilitychange', () => come(document.visibilityState === 'visible'))
    return
  }
  void colourStatusBar()
  await Phone.addListener('appStateChange', ({ isActive }) => come(isActive))
  await Phone.addListener('backButton', () => {
    if (!pressBack()) void exitApp()
  })
  await Phone.addListener('appUrlOpen', ({ url }) => {
    const [, text = ''] = url.split('?')
    show({ ...entry, query: parseQueryText(text) })
  })
}

/** The status bar lies over the page: its text is dark, and white over the pages with a dark head. */
async function colourStatusBar() {
  const { StatusBar, Style } = await import('@capacitor/status-bar')
  watch(
    () => currentPage()?.record.lightStatus,
    light => void StatusBar.setStyle({ style: light ? Style.Dark : Style.Light }).catch(() => {}),
    { immediate: true },
  )
}

/** Leaves the app, where the phone lets an app do so. */
export async function exitApp() {
  if (Capacitor.getPlatform() === 'android') await Phone.exitApp()
}
