/**
 * Keeps the browser's history in step with the page stack, so that the browser's and the phone's back key close the
 * top page and a reload reopens it. History calls finish later than they return; they run one after the other.
 */

interface Mark {
  /** place of this entry in the browser's history, counted from the app's first one */
  depth: number
}

let depth = 0
let awaited: (() => void) | undefined
/** the app itself goes back, not the user by the back key */
let isReopening = false
let queue: Promise<unknown> = Promise.resolve()

const markOf = (state: unknown) => (state as Mark | null)?.depth

/** Moves through the history and waits until the browser has arrived. */
function travel(steps: number) {
  return new Promise<void>(resolve => {
    const arrive = () => {
      clearTimeout(timer)
      awaited = undefined
      resolve()
    }
    const timer = setTimeout(arrive, 500)
    awaited = arrive
    window.history.go(steps)
  })
}

/** A step that the browser refuses, such as one of too many at once, must not hold up the later ones. */
const enqueue = (step: () => unknown) =>
  (queue = queue.then(step).catch((error: unknown) => console.error('The history could not follow the pages', error)))

export const mirror = {
  push(address: string) {
    enqueue(() => window.history.pushState({ depth: ++depth }, '', address))
  },
  replace(address: string) {
    enqueue(() => window.history.replaceState({ depth }, '', address))
  },
  /** The stack has closed `count` pages; `address` is what is on top now. */
  back(count: number, address: string) {
    enqueue(async () => {
      const steps = Math.min(count, depth)
      if (steps > 0) await travel(-steps)
      depth -= steps
      window.history.replaceState({ depth }, '', address)
    })
  },
  hasEarlierEntry: () => depth > 0,
  /** Goes back to entries from before a reload, whose pages open anew; `otherwise` runs when there are none. */
  reopen(count: number, otherwise: () => void) {
    enqueue(() => {
      isReopening = count <= depth
      if (isReopening) window.history.go(-count)
      else otherwise()
    })
  },
}

export interface HistoryMoves {
  /** The browser went back, by the user's key or else as `reopen` wanted; false keeps the page where it is. */
  back(count: number, address: string, byKey: boolean): boolean
  /** The user went forward or wrote an address of their own. */
  open(address: string): void
}

export function watchHistory(moves: HistoryMoves) {
  depth = markOf(window.history.state) ?? 0
  window.history.replaceState({ depth }, '', window.location.href)
  window.addEventListener('popstate', event => {
    if (awaited) return awaited()
    const byKey = !isReopening
    isReopening = false
    const target = markOf(event.state)
    if (target === undefined) {
      window.history.replaceState({ depth: ++depth }, '', window.location.href)
      return moves.open(window.location.hash)
    }
    const steps = depth - target
    if (steps > 0 && !moves.back(steps, window.location.hash, byKey)) {
      enqueue(() => travel(steps))
      return
    }
    depth = target
    if (steps < 0) moves.open(window.location.hash)
  })
}
