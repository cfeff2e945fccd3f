import { type Component, markRaw, shallowReactive, shallowRef, type VNode } from 'vue'
import type { RouteRecord } from '../config/routes'
import { tabs } from '../config/tabs'
import { mirror, watchHistory } from './history'
import { pausePages, resumePage } from './pausePages'

/** Query values of a page: exactly the texts that the caller wrote. */
export type PageQuery = Record<string, string | undefined>

export type PageEvent =
  | 'load'
  | 'show'
  | 'ready'
  | 'hide'
  | 'unload'
  | 'scroll'
  | 'reachBottom'
  | 'pullDownRefresh'
  | 'share'
  | 'shareTimeline'
export type PageListener = (payload?: unknown) => unknown

/** One open page. Covered pages stay alive: their state, position, timers and listeners go on. */
export interface Page {
  readonly id: number
  /** its route without a leading slash */
  readonly route: string
  readonly query: PageQuery
  /** what the opening page handed over in memory; lost after a reload */
  carry: Record<string, unknown>
  /** empty until the page table is there */
  record: RouteRecord
  /** its index in the tab bar, for a tab page */
  readonly tab: number | undefined
  title: string
  component: Component | undefined
  phase: 'loading' | 'shown' | 'covered' | 'failed'
  /** its load event has been raised */
  loaded: boolean
  /** waits for the page's refresh to end */
  refreshing: boolean
  scrollLocked: boolean
  scroller: HTMLElement | undefined
  /** the page's component as it stands */
  view: VNode | undefined
  readonly listeners: Map<PageEvent, Set<PageListener>>
  /** what the page offers to the pages above it */
  readonly methods: Record<string, (...values: never[]) => unknown>
}

export interface NavigationCallbacks {
  complete?: (outcome: NavigationOutcome) => void
  fail?: (outcome: NavigationOutcome) => void
  success?: (outcome: NavigationOutcome) => void
}
export interface NavigationOutcome {
  errMsg: string
}

/** Where to go: an address text, or a path whose values are handed over as a record. */
export interface Destination extends NavigationCallbacks {
  url: string
  query?: PageQuery
  /** values that must not stand in an address: personal data, codes, passwords, large records */
  carry?: Record<string, unknown>
}

type PageTable = typeof import('../config/pageTable')

const stack = shallowReactive<Page[]>([])
const tabPages = shallowReactive<(Page | undefined)[]>(tabs.map(() => undefined))
const top = shallowRef<Page>()

let table: PageTable | undefined
let tableLoading: Promise<PageTable> | undefined
let lastId = 0
/** the app is in the background */
let hidden = false

/** The pages on the stack from the first to the one on top. */
export const currentPages = (): readonly Page[] => stack
export const currentPage = () => top.value
/** All pages that are alive: the stack and the tabs that were visited. */
export const livePages = () => [
  ...tabPages.filter(page => page !== undefined),
  ...stack.filter(p => p.tab === undefined),
]

/** The page under the one on top (or under the given one). */
export function pageBelow(page = top.value): Page | undefined {
  return page && stack[stack.indexOf(page) - 1]
}

/** Calls a method that the page below offers; nothing happens when it offers none of this name. */
export function callPageBelow(name: string, ...values: unknown[]): unknown {
  return (pageBelow()?.methods[name] as ((...values: unknown[]) => unknown) | undefined)?.(...values)
}

// ---------------------------------------------------------------------------------------------------------- addresses

const decode = (text: string) => {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

function splitAddress(address: string) {
  const mark = address.indexOf('?')
  return mark < 0 ? [address, ''] : [address.slice(0, mark), address.slice(mark + 1)]
}

/** The fields of a query text, split but not decoded. A repeated name keeps its last value. */
export function parseQueryText(text: string): PageQuery {
  const query: PageQuery = {}
  for (const part of text.split('&')) {
    if (!part) continue
    const equals = part.indexOf('=')
    if (equals < 0) query[part] = ''
    else query[part.slice(0, equals)] = part.slice(equals + 1)
  }
  return query
}

/** The address of a page as the browser shows it. */
export function barAddress({ route, query }: Pick<Page, 'route' | 'query'>) {
  const text = Object.entries(query)
    .map(([name, value = '']) => `${encodeURIComponent(name)}=${encodeURIComponent(value)}`)
    .join('&')
  return `#/${route}${text && `?${text}`}`
}

/** Reads an address from the browser's bar. */
export function readBar(hash: string) {
  const [path, text] = splitAddress(hash.replace(/^#\/?/, ''))
  const query: PageQuery = {}
  for (const [name, value = ''] of Object.entries(parseQueryText(text))) query[decode(name)] = decode(value)
  return { route: path || tabs[0].path, query }
}

const tabOf = (route: string) => tabs.findIndex(({ path }) => path === route)
/** Until the page table has loaded, every route counts as known; `findPage` then drops a page that does not exist. */
const knows = (route: string) => tabOf(route) >= 0 || !table || Object.hasOwn(table.routes, route)

/** The route that a path means: from the root, or else from the folder of the page on top. */
function resolveRoute(path: string) {
  if (path.startsWith('/')) return path.slice(1)
  if (table ? knows(path) : /^(app|pages|views)\//.test(path)) return path
  const folder = (top.value?.route ?? '').split('/').slice(0, -1)
  for (const step of path.split('/')) {
    if (step === '..') folder.pop()
    else if (step !== '.') folder.push(step)
  }
  return folder.join('/')
}

// ------------------------------------------------------------------------------------------------------ a page's life

/** Calls one listener; an error in it stops neither the other listeners nor the page. */
export function callListener(page: Page, event: PageEvent, listener: PageListener, payload?: unknown) {
  try {
    return listener(payload)
  } catch (error) {
    console.error(`"${event}" of ${page.route} failed`, error)
    return undefined
  }
}

export function raise(page: Page, event: PageEvent, payload?: unknown): unknown[] {
  return [...(page.listeners.get(event) ?? [])].map(listener => callListener(page, event, listener, payload))
}

/** Loads the page table. After a failure the next call tries again. */
function loadTable() {
  tableLoading ??= import('../config/pageTable').then(
    loaded => (table = loaded),
    error => {
      tableLoading = undefined
      throw error
    },
  )
  return tableLoading
}

async function loadComponent(page: Page) {
  try {
    const load = tabs[page.tab ?? -1]?.load ?? (await findPage(page))
    if (!load) return dropPage(page)
    page.component = markRaw((await load()).default as Component)
    if (page.phase === 'failed') page.phase = 'loading'
  } catch (error) {
    console.error(`Page ${page.route} could not be loaded`, error)
    page.phase = 'failed'
  }
}

/** What loads a page; nothing when there is no such page. */
async function findPage(page: Page) {
  const { routes, pageLoader } = table ?? (await loadTable())
  if (!Object.hasOwn(routes, page.route)) return undefined
  if (page.record !== routes[page.route]) {
    page.record = routes[page.route]!
    page.title ||= titleOf(page.record)
    if (page === top.value) showTitle(page)
  }
  return pageLoader(page.route) ?? (() => import('./ComingSoon.vue'))
}

/**
 * Tries once more to load the code of a page. If that fails although the server answers, the server has a newer version
 * of the app with other files: a reload starts it on the same page.
 */
export async function retryPage(page: Page) {
  await loadComponent(page)
  if (page.phase !== 'failed') return
  const reached = await fetch(window.location.pathname, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  )
  if (reached) reloadApp()
}

/** Starts the app anew, on the same page. */
export const reloadApp = () => window.location.reload()

const titleOf = ({ title }: RouteRecord) => title?.trim() ?? ''
const showTitle = ({ title }: Page) => void (document.title = title || 'Tavro宠物')

function createPage(route: string, query: PageQuery = {}, carry: Record<string, unknown> = {}): Page {
  const tab = tabs.findIndex(({ path }) => path === route)
  const record = tabs[tab]?.record ?? table?.routes[route] ?? {}
  const page: Page = shallowReactive({
    id: ++lastId,
    route,
    query,
    carry,
    record,
    tab: tab < 0 ? undefined : tab,
    title: titleOf(record),
    component: undefined,
    phase: 'loading' as const,
    loaded: false,
    refreshing: false,
    scrollLocked: false,
    scroller: undefined,
    view: undefined,
    listeners: markRaw(new Map()),
    methods: markRaw({}),
  })
  void loadComponent(page)
  return page
}

/** Called by the page's frame once the page is mounted. */
export function pageMounted(page: Page, view: VNode) {
  page.view = markRaw(view)
  const onTop = page === top.value && !hidden
  page.phase = onTop ? 'shown' : 'covered'
  if (onTop) raise(page, 'show')
  if (page.tab !== undefined)
    preparePages(
      page,
      tabs.map(({ path }) => path),
    )
  raise(page, 'ready')
}

function cover(page: Page | undefined) {
  if (page?.phase !== 'shown') return
  page.phase = 'covered'
  raise(page, 'hide')
}

function uncover(page: Page) {
  resumePage(page)
  if (page.phase !== 'covered') return
  if (!page.component) {
    page.phase = 'loading'
    void loadComponent(page)
    return
  }
  page.phase = 'shown'
  raise(page, 'show')
}

/**
 * Empties all pages but the one on top. Each keeps its place and its address, and is drawn anew when it shows next: what
 * it held belongs to a user who has gone.
 */
export function renewCoveredPages() {
  for (const page of livePages()) {
    if (page === top.value || !page.component) continue
    resumePage(page)
    raise(page, 'unload')
    page.listeners.clear()
    for (const name of Object.keys(page.methods)) delete page.methods[name]
    Object.assign(page, {
      carry: {},
      component: undefined,
      view: undefined,
      phase: 'covered',
      title: titleOf(page.record),
      loaded: false,
      refreshing: false,
      scrollLocked: false,
    })
  }
}

/** Makes the last page of the stack the visible one. */
function settle() {
  const next = stack.at(-1)!
  if (top.value !== next) {
    cover(top.value)
    top.value = next
    pausePages(
      livePages().filter(page => page !== next),
      next,
    )
  }
  uncover(next)
  showTitle(next)
}

/** Called when the app comes to the front or leaves it, which shows or hides the page on top. */
export function foreground(visible: boolean) {
  hidden = !visible
  if (!top.value) return
  if (visible) uncover(top.value)
  else cover(top.value)
}

// --------------------------------------------------------------------------------------------------------- navigation

function answer(callbacks: NavigationCallbacks, errMsg: string, failed = false) {
  const outcome = { errMsg }
  ;(failed ? callbacks.fail : callbacks.success)?.(outcome)
  callbacks.complete?.(outcome)
}

type Move = (route: string, query: PageQuery, carry: Record<string, unknown> | undefined) => void

function travel(name: string, to: Destination, move: Move) {
  const [path, text] = splitAddress(to.url)
  const route = resolveRoute(path)
  const tell = () => {
    if (knows(route)) answer(to, `${name}:ok`)
    else answer(to, `${name}:fail page "${route}" is not found`, true)
  }
  if (knows(route)) move(route, { ...parseQueryText(text), ...to.query }, to.carry)
  if (table || tabOf(route) >= 0) tell()
  else loadTable().then(tell, tell)
}

let lastPush = { address: '', at: 0 }

/** Opens a page on top of the stack. The second tap of a double tap opens nothing. */
export function navigateTo(to: Destination) {
  travel('navigateTo', to, (route, query, carry) => {
    if (tabOf(route) >= 0) return showTab(route)
    const address = barAddress({ route, query })
    const now = Date.now()
    const again = lastPush.address === address && now - lastPush.at < 400 && barAddress(stack.at(-1)!) === address
    lastPush = { address, at: now }
    if (again) return
    stack.push(createPage(route, query, carry))
    mirror.push(address)
    settle()
  })
}

/** Opens a page in place of the one on top. */
export function redirectTo(to: Destination) {
  travel('redirectTo', to, (route, query, carry) => {
    if (tabOf(route) >= 0) return showTab(route)
    const [closed] = stack.splice(-1, 1, createPage(route, query, carry))
    if (closed) closePage(closed)
    mirror.replace(barAddress({ route, query }))
    settle()
  })
}

/** Closes all pages and opens this one as the only one. */
export function reLaunch(to: Destination) {
  travel('reLaunch', to, (route, query, carry) => {
    const closed = livePages()
    const count = stack.length
    const page = createPage(route, query, carry)
    tabPages.fill(undefined)
    if (page.tab !== undefined) tabPages[page.tab] = page
    stack.splice(0, count, page)
    closed.forEach(closePage)
    mirror.back(count - 1, barAddress(page))
    settle()
  })
}

/** Shows a tab page and closes the pages above it. */
export function switchTab(to: Destination) {
  const route = resolveRoute(splitAddress(to.url)[0])
  if (tabOf(route) < 0) return answer(to, `switchTab:fail "${route}" is no tab page`, true)
  showTab(route)
  answer(to, 'switchTab:ok')
}

function showTab(route: string) {
  const index = tabOf(route)
  if (index < 0) return
  const page = (tabPages[index] ??= createPage(route))
  const closed = stack.splice(0, stack.length, page)
  closed.filter(({ tab }) => tab === undefined).forEach(closePage)
  mirror.back(closed.length - 1, barAddress(page))
  settle()
}

/**
 * Closes pages from the top; any count below 1 means 1. A tab at the bottom of the stack stays. Another first page was
 * opened by a reload or a link: earlier pages then open anew from the browser's history, and without any the home tab
 * opens.
 */
export function navigateBack(delta = 1) {
  const count = Math.max(1, Math.trunc(delta) || 1)
  if (count < stack.length || stack[0]?.tab !== undefined) closeAndFollow(count)
  else mirror.reopen(count, () => (stack.length > 1 ? closeAndFollow(count) : showTab(tabs[0].path)))
}

function closeAndFollow(wanted: number) {
  const count = Math.min(wanted, stack.length - 1)
  if (count < 1) return
  closeFromTop(count)
  mirror.back(count, barAddress(stack.at(-1)!))
}

function closeFromTop(count: number) {
  stack.splice(-count, count).reverse().forEach(closePage)
  settle()
}

/** Takes a page that does not exist out of the stack. */
function dropPage(page: Page) {
  const place = stack.indexOf(page)
  if (place < 0) return
  if (stack.length === 1) return showTab(tabs[0]!.path)
  stack.splice(place, 1)
  closePage(page)
  mirror.back(1, barAddress(stack.at(-1)!))
  settle()
}

function closePage(page: Page) {
  page.phase = 'covered'
  if (top.value === page) top.value = undefined
  raise(page, 'unload')
  page.listeners.clear()
}

// ----------------------------------------------------------------------------------------------------- back key, start

const backGuards: (() => void)[] = []
/**
 * On the first page, the browser's back key would leave the app. While a sheet is open there, the history holds a spare
 * entry, so that the key closes the sheet instead.
 */
let hasSpareEntry = false

function addSpareEntry() {
  hasSpareEntry = backGuards.length > 0 && stack.length === 1
  if (hasSpareEntry) mirror.push(barAddress(stack[0]!))
}

/** An open sheet or dialog takes the back key for itself until the returned function is called. */
export function takeBackKey(close: () => void) {
  backGuards.push(close)
  if (!hasSpareEntry) addSpareEntry()
  return () => {
    const index = backGuards.lastIndexOf(close)
    if (index >= 0) backGuards.splice(index, 1)
    if (!hasSpareEntry || backGuards.length) return
    hasSpareEntry = false
    mirror.back(1, barAddress(stack.at(-1)!))
  }
}

/** The phone's back key. Answers false when the app has nothing left to close. */
export function pressBack() {
  const close = backGuards.pop()
  if (close) close()
  else if (stack.length > 1) navigateBack()
  else return false
  return true
}

/** Opens the first page: the one in the browser's address, or else the home tab. */
export function startPages() {
  const { route, query } = readBar(window.location.hash)
  const page = knows(route) ? createPage(route, query) : createPage(tabs[0]!.path)
  // loaded now, so that the user's first tap need not wait for it
  loadTable().catch(() => {})
  if (page.tab !== undefined) tabPages[page.tab] = page
  stack.push(page)
  settle()
  watchHistory({
    back(count, address) {
      if (backGuards.length) {
        const wasSpareEntry = hasSpareEntry
        hasSpareEntry = false
        pressBack()
        if (wasSpareEntry) addSpareEntry()
        return wasSpareEntry
      }
      const below = stack.at(-1 - count)
      if (below && isAt(below, address)) closeFromTop(count)
      else replaceAll(address)
      return true
    },
    open(address) {
      if (isOnlyPage(address)) return
      const { route, query } = readBar(address)
      if (tabOf(route) >= 0 || !knows(route)) return showTab(knows(route) ? route : tabs[0]!.path)
      stack.push(createPage(route, query))
      settle()
    },
  })
  mirror.replace(barAddress(page))
  return page
}

const isAt = (page: Page, address: string) => barAddress(page) === barAddress(readBar(address))
/** Whether an address is that of the only open page, as the spare entry's is. */
const isOnlyPage = (address: string) => stack.length === 1 && isAt(stack[0]!, address)

/** Opens a page anew when the user has gone back to an entry from before a reload. */
function replaceAll(address: string) {
  if (isOnlyPage(address)) return
  const { route, query } = readBar(address)
  const index = tabOf(route)
  const page = index < 0 ? createPage(route, query) : (tabPages[index] ??= createPage(route))
  const closed = stack.splice(0, stack.length, page)
  closed.filter(old => old.tab === undefined).forEach(closePage)
  settle()
}

const idle = () =>
  new Promise<void>(resolve => {
    if (typeof requestIdleCallback === 'function') requestIdleCallback(() => resolve())
    else setTimeout(resolve, 500)
  })

/** How long a page loads its own pictures and lower parts before the code of other pages may follow, in ms. */
const OWN_LOADING = 2000
let preparing: Promise<unknown> = Promise.resolve()

/**
 * Loads the code of pages while the phone is idle, so that they open without waiting for the network. Code that fails
 * to load here is loaded when the user opens the page.
 */
export function preparePages(from: Page, routes: readonly string[]) {
  // the development server would send dozens of files for each page
  if (import.meta.env.DEV) return
  const load = async (route: string) => {
    await idle()
    // the user has gone on to another page, which prepares pages of its own
    if (from !== top.value) return
    await (tabs[tabOf(route)]?.load ?? (await loadTable()).pageLoader(route))?.()
  }
  setTimeout(() => {
    for (const route of routes) preparing = preparing.then(() => load(route)).catch(() => {})
  }, OWN_LOADING)
}
