import { afterFrame } from '../afterFrame'
import type { Page } from './page'

/** How long to wait at most, in ms: some pages never show text. */
const MAX_WAIT = 3000

/** Whether there is something to read below the page's bar, other than that the page is loading. */
function showsText({ scroller }: Page) {
  if (!scroller) return false
  const texts = document.createTreeWalker(scroller, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const { data, parentElement: element } = texts.currentNode as Text
    if (!data.trim() || !element || element.closest('header, nav, [data-waiting]')) continue
    // iPhones know this from iOS 17.4 on
    if (element.checkVisibility?.({ opacityProperty: true, visibilityProperty: true }) ?? true) return true
  }
  return false
}

/** Calls `then` once a page shows text, unless `isOutdated` says that nobody waits for it any more. */
export function whenDrawn(page: Page, then: () => void, isOutdated = () => false) {
  const end = Date.now() + MAX_WAIT
  const look = () => {
    if (isOutdated()) return
    if (Date.now() < end && !showsText(page)) afterFrame(look)
    else then()
  }
  afterFrame(look)
}
