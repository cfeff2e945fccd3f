import { reactive } from 'vue'
import { currentPage, type Page, raise, showTitle } from './pages'
import type { ShareCard } from './pageEvents'

/** The tabs that do not show in the tab bar, by index. */
export const tabBar = reactive({ hidden: new Set<number>() })

export const hideTabBarItem = (index: number) => void tabBar.hidden.add(index)
export const showTabBarItem = (index: number) => void tabBar.hidden.delete(index)

export function setTitle(title: string, page = currentPage()) {
  if (!page) return
  page.title = title
  if (page === currentPage()) showTitle(page)
}

/** Starts the page's refresh, as if the user had pulled it down. */
export function startPullDownRefresh(page = currentPage()) {
  if (!page || page.refreshing) return
  page.refreshing = true
  const handlers = raise(page, 'pullDownRefresh')
  const pending = handlers.filter(handler => handler instanceof Promise)
  if (pending.length || !handlers.length) void Promise.allSettled(pending).then(() => stopPullDownRefresh(page))
}

export function stopPullDownRefresh(page = currentPage()) {
  if (page) page.refreshing = false
}

/** Holds the page still, for instance under an open layer. */
export function lockPageScroll(locked: boolean, page = currentPage()) {
  if (page) page.scrollLocked = locked
}

export interface PageScroll {
  /** offset from the top in px */
  scrollTop?: number
  /** an element of the page to bring to the top instead */
  selector?: string
  /** distance that stays free above the element, in px */
  offset?: number
  /** duration in ms; 0 jumps */
  duration?: number
}

export function pageScrollTo({ scrollTop, selector, offset = 0, duration = 300 }: PageScroll, page = currentPage()) {
  const box = page?.scroller
  if (!box) return
  let target = scrollTop ?? 0
  if (selector) {
    const element = box.querySelector(selector)
    if (!element) return
    target = box.scrollTop + element.getBoundingClientRect().top - box.getBoundingClientRect().top - offset
  }
  scrollBox(box, { top: target, duration })
}

/** Moves a scrolling box to an offset within the given time. */
export function scrollBox(box: Element, { top, left, duration }: { top?: number; left?: number; duration: number }) {
  const from = { top: box.scrollTop, left: box.scrollLeft }
  const to = { top: top ?? from.top, left: left ?? from.left }
  if (duration <= 0 || matchMedia('(prefers-reduced-motion: reduce)').matches) return box.scrollTo(to)
  const start = performance.now()
  const step = (now: number) => {
    const progress = Math.min(1, Math.max(0, (now - start) / duration))
    const eased = 1 - (1 - progress) ** 3
    box.scrollTo({
      top: from.top + (to.top - from.top) * eased,
      left: from.left + (to.left - from.left) * eased,
      behavior: 'instant',
    })
    if (progress < 1) requestAnimationFrame(step)
  }
  requestAnimationFrame(step)
}

/** The card that stands for a shared page; by default for the page on top. */
export async function shareCardOf(page: Page | undefined = currentPage()): Promise<ShareCard> {
  if (!page) return {}
  const cards = await Promise.all(raise(page, 'share') as Promise<ShareCard | undefined>[])
  return cards.findLast(card => card) ?? {}
}
