import { tabs } from '../../config/tabs'
import { barAddress, parseQueryText, splitAddress } from './addresses'
import { mirror } from './history'
import { closePage, settle } from './lifeCycle'
import { closeFromTop, createPage, showTab } from './opening'
import { spareEntry } from './spareEntry'
import { livePages, stack, tabPages, top } from './stack'
import type { PageQuery } from './page'
import { knows, loadTable, pageTable, tabOf } from './table'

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

/** The route that a path means: from the root, or else from the folder of the page on top. */
function resolveRoute(path: string) {
  if (path.startsWith('/')) return path.slice(1)
  if (pageTable() ? knows(path) : /^(app|pages|views)\//.test(path)) return path
  const folder = (top.value?.route ?? '').split('/').slice(0, -1)
  for (const step of path.split('/')) {
    if (step === '..') folder.pop()
    else if (step !== '.') folder.push(step)
  }
  return folder.join('/')
}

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
  if (pageTable() || tabOf(route) >= 0) tell()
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

/** Opens the page of a link from outside. A tab reads what the link says when it is opened anew; the others stay. */
export function openLink(route: string, query: PageQuery) {
  const tab = tabOf(route)
  if (tab >= 0 && Object.keys(query).length) {
    const former = tabPages[tab]
    tabPages[tab] = createPage(route, query)
    if (former) closePage(former)
  }
  navigateTo({ url: `/${route}`, query })
}

/** Shows a tab page and closes the pages above it. */
export function switchTab(to: Destination) {
  const route = resolveRoute(splitAddress(to.url)[0])
  if (tabOf(route) < 0) return answer(to, `switchTab:fail "${route}" is no tab page`, true)
  showTab(route)
  answer(to, 'switchTab:ok')
}

/**
 * Closes pages from the top; any count below 1 means 1. A tab at the bottom of the stack stays. Another first page was
 * opened by a reload or a link: earlier pages then open anew from the browser's history, and without any the home tab
 * opens.
 */
export function navigateBack(delta = 1) {
  const count = Math.max(1, Math.trunc(delta) || 1)
  if (count < stack.length || stack[0]?.tab !== undefined) return closeAndFollow(count)
  // a sheet may still be open
  spareEntry.giveBack()
  mirror.reopen(count, () => (stack.length > 1 ? closeAndFollow(count) : showTab(tabs[0].path)))
}

function closeAndFollow(wanted: number) {
  const count = Math.min(wanted, stack.length - 1)
  if (count < 1) return
  closeFromTop(count)
  mirror.back(count, barAddress(stack.at(-1)!))
}
