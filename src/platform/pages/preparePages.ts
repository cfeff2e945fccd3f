import { tabs } from '../../config/tabs'
import type { Page } from './page'
import { top } from './stack'
import { loadTable, tabOf } from './table'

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
