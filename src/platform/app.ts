import { App as Phone } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { watch } from 'vue'
import { currentPage, foreground, openLink, type PageQuery, pressBack, readBar, startPages } from './pages'
import { getStorageSync, setStorageSync } from './storage'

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
let notify = (now: boolean) => foreground(now)

function updateVisibility() {
  const now = inFront && !covered
  if (now === visible) return
  visible = now
  notify(now)
}

/**
 * Called when a layer that stands for another app opens or closes: the app then acts as if the user left and returned.
 */
export function coverApp(now: boolean) {
  covered = now
  updateVisibility()
}

/** A link from outside names a page of the app: "tavro://app/mall/page/goodsDetail?goods_id=1". */
const addressOf = (link: string) => link.replace(/^[a-z][\w+.-]*:\/*/i, '#/')

/**
 * An iPhone enlarges the whole page when somebody types into a field with letters smaller than 16 px, and the app's web
 * view has no way back. In Safari two fingers can still enlarge the page after this; in other browsers they might not.
 */
function keepPageSize() {
  const isSafari = /iPhone.* Version\/[\d.]+ Mobile\/\w+ Safari\/[\d.]+$/.test(navigator.userAgent)
  if (Capacitor.getPlatform() !== 'ios' && !isSafari) return
  document.querySelector<HTMLMetaElement>('meta[name=viewport]')!.content += ', maximum-scale=1'
}

const LAST_LINK = 'lastLink'
/** For so long, in ms, the phone may report a second time which link has started the app. Later it is another tap. */
const SECOND_REPORT = 5000

/**
 * The link that has brought the user here. Phones end the web view of an app in the background: it starts over where the
 * user was, and the phone still names the last link then, or one that was tapped meanwhile.
 */
async function newLink(isStart: boolean) {
  const link = (await Phone.getLaunchUrl().catch(() => undefined))?.url
  const isKnown = !isStart && link === getStorageSync(LAST_LINK)
  setStorageSync(LAST_LINK, link)
  return isKnown ? undefined : link
}

/** Opens the first page, and calls the handlers when the app starts, comes to the front and leaves it. */
export async function startApp({ launch, show, hide }: AppHandlers) {
  keepPageSize()
  const isPhone = Capacitor.isNativePlatform()
  const isStart = !window.history.state
  const launchLink = isPhone ? await newLink(isStart) : undefined
  if (launchLink && isStart) window.history.replaceState(null, '', addressOf(launchLink))
  const page = await startPages()
  const entry: EntryOptions = { path: page.route, query: page.query, scene: 1001 }
  launch(entry)
  show(entry)

  notify = now => {
    if (now) show({ ...entry, path: currentPage()?.route ?? entry.path, query: {} })
    else hide()
    foreground(now)
  }
  const setInFront = (now: boolean) => {
    inFront = now
    updateVisibility()
  }
  if (!isPhone) {
    // where there is no touch screen, the mouse swipes rows and pulls pages
    if (!('ontouchstart' in window)) void import('@vant/touch-emulator')
    document.addEventListener('visibilitychange', () => setInFront(document.visibilityState === 'visible'))
    return
  }
  void closeStartPicture()
  window.addEventListener('resize', showField)
  await Phone.addListener('appStateChange', ({ isActive }) => setInFront(isActive))
  await Phone.addListener('backButton', () => {
    if (!pressBack()) void exitApp()
  })
  const open = (link: string) => {
    const address = addressOf(link)
    const { route, query } = readBar(address)
    show({ ...entry, path: route, query })
    // "tavro://" names no page, with or without values, and only brings the app to the front
    if (!/^#\/(\?|$)/.test(address)) openLink(route, query)
  }
  if (launchLink && !isStart) open(launchLink)
  let reportedUntil = launchLink ? Date.now() + SECOND_REPORT : 0
  await Phone.addListener('appUrlOpen', ({ url }) => {
    void newLink(false)
    if (url === launchLink && Date.now() < reportedUntil) reportedUntil = 0
    else open(url)
  })
}

/**
 * The phone's start picture stays until the first page stands, or could not be loaded. This waits for no animation
 * frame, since the phone draws none behind the picture.
 */
async function closeStartPicture() {
  const { SplashScreen } = await import('@capacitor/splash-screen')
  const isLoading = () => currentPage()?.phase === 'loading'
  if (isLoading()) await new Promise(resolve => watch(isLoading, resolve, { once: true, flush: 'post' }))
  await SplashScreen.hide().catch(() => {})
}

/** When the keyboard has opened, the focused field moves to the middle of the remaining screen, clear of all bars. */
function showField() {
  const field = document.activeElement
  if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'center' })
}

/** Leaves the app, where the phone lets an app do so. */
export async function exitApp() {
  if (Capacitor.getPlatform() === 'android') await Phone.exitApp()
}
