import { tabs } from '../../config/tabs'
import { barAddress } from './addresses'
import { mirror } from './history'
import { closePage, settle } from './lifeCycle'
import { loadComponent } from './loadComponent'
import { stack, tabPages } from './stack'
import { newPage, type Page, type PageQuery } from './page'
import { pageTable, tabOf } from './table'

/** Makes a page and starts to load it. The caller puts it on the stack. */
export function createPage(route: string, query: PageQuery = {}, carry: Record<string, unknown> = {}): Page {
  const tab = tabOf(route)
  const record = tabs[tab]?.record ?? pageTable()?.routes[route] ?? {}
  const page = newPage({ route, query, carry, record, tab: tab < 0 ? undefined : tab })
  void loadPage(page)
  return page
}

async function loadPage(page: Page) {
  if (!(await loadComponent(page))) dropPage(page)
}

/**
 * Tries once more to load the code of a page. If that fails although the server answers, the server has a newer version
 * of the app with other files: a reload starts it on the same page.
 */
export async function retryPage(page: Page) {
  await loadPage(page)
  if (page.phase !== 'failed') return
  const reached = await fetch(window.location.pathname, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  )
  if (reached) reloadApp()
}

/** Starts the app anew, on the same page. */
export const reloadApp = () => window.location.reload()

/** Makes a page the only one on the stack. Tabs that were visited stay alive. */
export function showAlone(page: Page) {
  const closed = stack.splice(0, stack.length, page)
  closed.filter(({ tab }) => tab === undefined).forEach(closePage)
  return closed.length
}

export function showTab(route: string) {
  const index = tabOf(route)
  if (index < 0) return
  const page = (tabPages[index] ??= createPage(route))
  const count = showAlone(page)
  mirror.back(count - 1, barAddress(page))
  settle()
}

export function closeFromTop(count: number) {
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
