import { tabs } from '../../config/tabs'
import { barAddress, readBar } from './addresses'
import { closeSheet, isBackKeyTaken } from './backKey'
import { mirror, watchHistory } from './history'
import { settle } from './lifeCycle'
import { openLink } from './navigation'
import { closeFromTop, createPage, showAlone, showTab } from './opening'
import { stack, tabPages } from './stack'
import type { Page } from './page'
import { knows, loadTable, tabOf } from './table'
import { whenDrawn } from './whenDrawn'

/** Opens the first page: the one in the browser's address, or else the home tab. */
export function startPages() {
  const { route, query } = readBar(window.location.hash)
  // a tab has done what its link says before a reload, such as opening a page above it
  const isDone = tabOf(route) >= 0 && Boolean(window.history.state)
  const page = knows(route) ? createPage(route, isDone ? {} : query) : createPage(tabs[0]!.path)
  if (page.tab !== undefined) tabPages[page.tab] = page
  stack.push(page)
  settle()
  // the user's first tap need not wait for it, nor does the first page
  whenDrawn(page, () => void loadTable().catch(() => {}))
  watchHistory({ back: followBack, open: followAddress })
  mirror.replace(barAddress(page))
  return page
}

function followBack(count: number, address: string, byKey: boolean) {
  if (byKey && isBackKeyTaken()) return closeSheet()
  const below = stack.at(-1 - count)
  if (below && isAt(below, address)) closeFromTop(count)
  else replaceAll(address)
  return true
}

function followAddress(address: string) {
  if (isOnlyPage(address)) return
  const { route, query } = readBar(address)
  if (tabOf(route) >= 0 && Object.keys(query).length) return openLink(route, query)
  if (tabOf(route) >= 0 || !knows(route)) return showTab(knows(route) ? route : tabs[0]!.path)
  stack.push(createPage(route, query))
  settle()
}

const isAt = (page: Page, address: string) => barAddress(page) === barAddress(readBar(address))
/** Whether an address is that of the only open page, as the spare entry's is. */
const isOnlyPage = (address: string) => stack.length === 1 && isAt(stack[0]!, address)

/** Opens a page anew when the user has gone back to an entry from before a reload. */
function replaceAll(address: string) {
  if (isOnlyPage(address)) return
  const { route, query } = readBar(address)
  const index = tabOf(route)
  showAlone(index < 0 ? createPage(route, query) : (tabPages[index] ??= createPage(route)))
  settle()
}
