import { getCurrentInstance, onUnmounted } from 'vue'
import { scrollBox } from './pageControls'
import { currentPage } from './pages'

/* Positions of elements on the page on top. A selector finds nothing on covered pages, which may hold the same ids. */

export type Target = string | Element

export interface Rect {
  left: number
  top: number
  right: number
  bottom: number
  width: number
  height: number
}

const frameOf = (element: Element | undefined) => element?.closest('.page') ?? undefined

/** The elements of the page on top that a selector means. */
function findAll(target: Target): Element[] {
  if (typeof target !== 'string') return [target]
  return [...(frameOf(currentPage()?.scroller)?.querySelectorAll(target) ?? [])]
}

function rectOf(element: Element): Rect {
  const { left, top, width, height } = element.getBoundingClientRect()
  const origin = (frameOf(element) ?? document.body).getBoundingClientRect()
  const x = left - origin.left
  const y = top - origin.top
  return { left: x, top: y, right: x + width, bottom: y + height, width, height }
}

/** Rectangle of an element in px, as seen in the page's frame; nothing when there is no such element. */
export function measure(target: Target): Rect | undefined {
  const [element] = findAll(target)
  return element && rectOf(element)
}

function scrollAreaOf(element: Element) {
  let box = element.parentElement
  while (box && !/auto|scroll/.test(getComputedStyle(box).overflow)) box = box.parentElement
  return box ?? undefined
}

export interface IntoView {
  /** where in its scroll area the element comes to stand */
  align?: 'start' | 'center'
  /** distance that stays free before the element, in px */
  offset?: number
  /** duration in ms; 0 jumps */
  duration?: number
}

/**
 * Moves the scroll area around an element so that the element shows. The page itself moves only when it is that area.
 */
export function scrollIntoView(target: Target, { align = 'start', offset = 0, duration = 300 }: IntoView = {}) {
  const [element] = findAll(target)
  const box = element && scrollAreaOf(element)
  if (!box) return
  const inner = element.getBoundingClientRect()
  const outer = box.getBoundingClientRect()
  const centred = align === 'center'
  const top = inner.top - outer.top - offset - (centred ? (box.clientHeight - inner.height) / 2 : 0)
  const left = inner.left - outer.left - offset - (centred ? (box.clientWidth - inner.width) / 2 : 0)
  scrollBox(box, { top: box.scrollTop + top, left: box.scrollLeft + left, duration })
}

/**
 * Calls back each time one of the elements comes into view. `bottom` widens the view downwards by so many px. Stops
 * when the calling component is unmounted or the returned function is called.
 */
export function observeVisible(target: Target, callback: (element: Element) => void, { bottom = 0 } = {}) {
  const elements = findAll(target)
  const margin = `0px 0px ${bottom}px 0px`
  const observer = new IntersectionObserver(
    entries => entries.filter(({ isIntersecting }) => isIntersecting).forEach(({ target }) => callback(target)),
    // scroll areas within the page cut elements off as well, so they get the same margin
    {
      root: elements[0]?.closest('.page-scroll'),
      rootMargin: margin,
      scrollMargin: margin,
    } as IntersectionObserverInit,
  )
  elements.forEach(element => observer.observe(element))
  const stop = () => observer.disconnect()
  if (getCurrentInstance()) onUnmounted(stop)
  return stop
}
