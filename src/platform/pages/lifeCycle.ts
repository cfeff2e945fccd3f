import { markRaw, type VNode } from 'vue'
import { tabs } from '../../config/tabs'
import { giveWaiting } from './handBack'
import { loadComponent } from './loadComponent'
import { livePages, showTitle, stack, top } from './stack'
import { type Page, raise, titleOf } from './page'
import { pausePages, resumePage } from './pausePages'
import { preparePages } from './preparePages'

/** the app is in the background */
let hidden = false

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

/** Makes the last page of the stack the visible one. */
export function settle() {
  const next = stack.at(-1)!
  if (top.value !== next) {
    cover(top.value)
    if (top.value) top.value.handedBack = undefined
    top.value = next
    giveWaiting(next)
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

/** Ends the life of a page that has left the stack. */
export function closePage(page: Page) {
  page.phase = 'covered'
  if (top.value === page) top.value = undefined
  raise(page, 'unload')
  page.listeners.clear()
}

/**
 * Empties the pages below the one on top, all or those that `isOutdated` finds. Each keeps its place and its address, and
 * is drawn anew when it shows next: what it held belongs to a user who has gone, or lacks what has come back with one. A
 * page on which a visitor's tap waits for their sign-in holds only what is theirs, and stays.
 */
export function renewCoveredPages(isOutdated = (_: Page) => true) {
  for (const page of livePages()) {
    if (page === top.value || page.isAwaited || !page.component || !isOutdated(page)) continue
    resumePage(page)
    raise(page, 'unload')
    page.listeners.clear()
    page.takers.clear()
    Object.assign(page, {
      // a tab has done what its link says, such as opening a page above it
      query: page.tab === undefined ? page.query : {},
      carry: {},
      component: undefined,
      view: undefined,
      phase: 'covered',
      title: titleOf(page.record),
      loaded: false,
      refreshing: false,
      scrollLocked: false,
      waiting: undefined,
      handedBack: undefined,
    })
  }
}
