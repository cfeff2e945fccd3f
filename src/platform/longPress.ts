/** How long a press lasts before it counts as long, in ms, and how far the finger may move meanwhile, in px. */
const DURATION = 500
const TOLERANCE = 10

/** Ignores the click that follows when the finger lifts: it would hit what the long press has just opened. */
function swallowTap() {
  const over = new AbortController()
  const options = { capture: true, signal: over.signal }
  const lifted = () => setTimeout(() => over.abort(), 50)
  window.addEventListener('click', event => event.stopPropagation(), options)
  window.addEventListener('pointerup', lifted, options)
  window.addEventListener('pointercancel', lifted, options)
}

/** Handlers for `v-on` that call back after a long press on the element. */
export function longPress(callback: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let start = { x: 0, y: 0 }
  const end = () => clearTimeout(timer)
  return {
    pointerdown(event: PointerEvent) {
      end()
      start = { x: event.clientX, y: event.clientY }
      if (!event.isPrimary || event.button !== 0) return
      timer = setTimeout(() => {
        swallowTap()
        callback()
      }, DURATION)
    },
    pointermove({ clientX, clientY }: PointerEvent) {
      if (Math.hypot(clientX - start.x, clientY - start.y) > TOLERANCE) end()
    },
    pointerup: end,
    pointercancel: end,
    /** keeps the browser's own menu away, which a finger would open as well */
    contextmenu(event: Event) {
      if ((event as PointerEvent).pointerType !== 'mouse') event.preventDefault()
    },
  }
}
