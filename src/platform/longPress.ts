/** How long a finger rests before it counts, in ms, and how far it may tremble meanwhile, in px. */
const REST = 500
const TREMBLE = 10

/** The tap that ends a rest counts for nothing, wherever it lands: what the rest has opened may lie under the finger. */
function swallowTap() {
  const over = new AbortController()
  const options = { capture: true, signal: over.signal }
  const lifted = () => setTimeout(() => over.abort(), 50)
  window.addEventListener('click', event => event.stopPropagation(), options)
  window.addEventListener('pointerup', lifted, options)
  window.addEventListener('pointercancel', lifted, options)
}

/** Handlers for `v-on` that call back when a finger rests on the element. */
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
      }, REST)
    },
    pointermove({ clientX, clientY }: PointerEvent) {
      if (Math.hypot(clientX - start.x, clientY - start.y) > TREMBLE) end()
    },
    pointerup: end,
    pointercancel: end,
    /** keeps the browser's own menu away, which a finger would open as well */
    contextmenu(event: Event) {
      if ((event as PointerEvent).pointerType !== 'mouse') event.preventDefault()
    },
  }
}
