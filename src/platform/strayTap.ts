import type { Page } from './pages'

/** Two taps within this time and distance are a double tap, in ms and px. */
const SOON = 250
const NEAR = 40

let last = { page: 0, at: -Infinity, x: 0, y: 0 }

/** Whether a tap is the second half of a double tap whose first half has opened the page that it lands on. */
export function isStrayTap({ detail, timeStamp: at, clientX: x, clientY: y }: MouseEvent, { id: page }: Page) {
  // a click by the keyboard has no position
  if (!detail) return false
  const isStray = last.page !== page && at - last.at < SOON && Math.hypot(x - last.x, y - last.y) < NEAR
  if (!isStray) last = { page, at, x, y }
  return isStray
}
