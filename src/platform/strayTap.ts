import type { Page } from './pages'

/** How soon and how near a tap follows another one to be its double, in ms and px. */
const SOON = 250
const NEAR = 40

let last = { page: 0, at: -Infinity, x: 0, y: 0 }

/** Whether a tap is the second half of a double tap whose first half has opened the page that it lands on. */
export function isStrayTap({ detail, timeStamp: at, clientX: x, clientY: y }: MouseEvent, { id: page }: Page) {
  // a key press counts as a click too, but has no place
  if (!detail) return false
  const isStray = last.page !== page && at - last.at < SOON && Math.hypot(x - last.x, y - last.y) < NEAR
  if (!isStray) last = { page, at, x, y }
  return isStray
}
