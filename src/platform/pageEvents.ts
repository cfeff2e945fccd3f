import { getCurrentInstance, inject, type InjectionKey, onBeforeMount, onMounted, onUnmounted } from 'vue'
import type { RouteName } from '../config/routes'
import {
  callListener,
  currentPage,
  type Page,
  type PageEvent,
  type PageListener,
  type PageQuery,
  preparePages,
} from './pages'

export const PAGE: InjectionKey<Page> = Symbol('page')

/** The page that the calling component stands on; outside of components the one on top. */
export function usePage(): Page {
  const page = (getCurrentInstance() && inject(PAGE, undefined)) || currentPage()
  if (!page) throw new Error('No page is open')
  return page
}

function listen(event: PageEvent, listener: PageListener) {
  const { listeners } = usePage()
  let set = listeners.get(event)
  if (!set) listeners.set(event, (set = new Set()))
  set.add(listener)
  if (getCurrentInstance()) onUnmounted(() => set.delete(listener))
}

/*
 * Events of a page, for the page itself and for any component on it. They come in this order: load, show, ready; then
 * hide and show in turn; unload at the end. Returning to a page raises show only.
 */

/** Once, before the page is mounted. In a component that is created later, the listener is called at once. */
export function onLoad(listener: (query: PageQuery) => unknown) {
  const page = usePage()
  if (page.loaded) listener(page.query)
  else listen('load', () => listener(page.query))
}

/**
 * Each time the page comes to the front, also with the whole app. In a component that is created while the page shows,
 * the listener is also called once the component is mounted.
 */
export function onShow(listener: () => unknown) {
  const page = usePage()
  listen('show', listener)
  // the page itself is mounted before it counts as shown, so no listener is called twice for one show
  if (getCurrentInstance()) onMounted(() => page.phase === 'shown' && callListener(page, 'show', listener))
}
/** Once, when the page is mounted and its elements can be measured. */
export const onReady = (listener: () => unknown) => listen('ready', listener)
export const onHide = (listener: () => unknown) => listen('hide', listener)
export const onUnload = (listener: () => unknown) => listen('unload', listener)
export const onPageScroll = (listener: (event: { scrollTop: number }) => unknown) =>
  listen('scroll', listener as PageListener)
export const onReachBottom = (listener: () => unknown) => listen('reachBottom', listener)

/** The refresh indicator stays until the returned promise settles or `stopPullDownRefresh` is called. */
export const onPullDownRefresh = (listener: () => unknown) => listen('pullDownRefresh', listener)

export interface ShareCard {
  title?: string
  desc?: string
  /** page address that the card opens */
  path?: string
  imageUrl?: string
}
/** What the page offers when it is shared with a friend. */
export const onShareAppMessage = (card: () => ShareCard | Promise<ShareCard>) => listen('share', card)
export const onShareTimeline = (card: () => ShareCard | Promise<ShareCard>) => listen('shareTimeline', card)

/**
 * Takes what a page above hands back under this name (see `handBack`). After a reload that is once the calling component
 * is set up, so that the choice wins over the page's draft.
 */
export function onHandedBack<Value>(name: string, take: (value: Value) => unknown) {
  const page = usePage()
  let takers = page.takers.get(name)
  if (!takers) page.takers.set(name, (takers = new Set()))
  takers.add(take)
  if (!getCurrentInstance()) return
  onBeforeMount(() => {
    const handed = page.handedBack
    if (handed?.name !== name) return
    page.handedBack = undefined
    take(handed.value as Value)
  })
  onUnmounted(() => takers.delete(take))
}

/**
 * Names the pages that users mostly open from this one, the likeliest first. Their code is fetched while the phone is
 * idle, so that they open at once.
 */
export function likelyNext(...routes: RouteName[]) {
  const page = usePage()
  onReady(() => preparePages(page, routes))
}
