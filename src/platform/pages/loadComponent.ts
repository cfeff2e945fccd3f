import { type Component, markRaw } from 'vue'
import { tabs } from '../../config/tabs'
import { showTitle, top } from './stack'
import { type Page, titleOf } from './page'
import { loadTable, pageTable } from './table'

/** Loads the component of a page. Answers false when there is no such page. */
export async function loadComponent(page: Page) {
  try {
    const load = tabs[page.tab ?? -1]?.load ?? (await findPage(page))
    if (!load) return false
    page.component = markRaw((await load()).default as Component)
    if (page.phase === 'failed') page.phase = 'loading'
  } catch (error) {
    console.error(`Page ${page.route} could not be loaded`, error)
    page.phase = 'failed'
  }
  return true
}

/** What loads a page; nothing when there is no such page. */
async function findPage(page: Page) {
  const { routes, pageLoader } = pageTable() ?? (await loadTable())
  if (!Object.hasOwn(routes, page.route)) return undefined
  if (page.record !== routes[page.route]) {
    page.record = routes[page.route]!
    page.title ||= titleOf(page.record)
    if (page === top.value) showTitle(page)
  }
  return pageLoader(page.route)
}
