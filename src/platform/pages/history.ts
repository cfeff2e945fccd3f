/**
 * Keeps the browser's history in step with the page stack, so that the browser's and the phone's back key close the
 * top page and a reload reopens it. History calls finish later than they return; they run one after the other.
 */

interface Mark {
  /** place of this entry in the browser's history, counted from the app's first one */
  depth: number
  /** it only stands for a sheet that was open (see `spareEntry`) */
  isSpare?: boolean
}

let depth = 0
let awaited: (() => void) | undefined
/** runs while the app itself goes back, not the user by the back key */
let reopening: ReturnType<typeof setTimeout> | undefined
let queue: Promise<unknown> = Promise.resolve()

const markOf = (state: unknown) => state as Mark | null

/**
 * For so long, in ms, the browser may take to arrive. A busy phone takes its time, and an answer that nobody waits for any
 * more would count as the user's back key.
 */
const PATIENCE = 3000

/** Moves through the history and waits until the browser has arrived. */
function travel(steps: number) {
  return new Promise<void>(resolve => {
    const arrive = () => {
      clearTimeout(timer)
      awaited = undefined
      resolve()
    }
    const timer = setTimeout(arrive, PATIENCE)
    awaited = arrive
    window.history.go(steps)
  })
}

/** A step that the browser refuses, such as one of too many at once, must not hold up the later ones. */
const enqueue = (step: () => unknown) =>
  (queue = queue.then(step).catch((error: unknown) => console.error('The history could not follow the pages', error)))

export const mirror = {
  push(address: string, isSpare?: boolean) {
    enqueue(() => window.history.pushState({ depth: ++depth, isSpare } satisfies Mark, '', address))
  },
  replace(address: string) {
    enqueue(() => window.history.replaceState({ depth }, '', address))
  },
  /** The stack has closed `count` pages; `address` is what is on top now. */
  back(count: number, address: string) {
    enqueue(async () => {
      const steps = Math.min(count, depth)
      // browsers keep only the latest entries, and do not move at all when asked for more
      if (steps > 0) await travel(-Math.min(steps, window.history.length - 1 || 1))
      depth -= steps
      window.history.replaceState({ depth }, '', address)
    })
  },
  hasEarlierEntry() {
    const { depth: place = 0, isSpare } = markOf(window.history.state) ?? {}
    return place > (isSpare ? 1 : 0)
  },
  /** Goes back to entries from before a reload, whose pages open anew; `otherwise` runs when there are none. */
  reopen(count: number, otherwise: () => void) {
    enqueue(() => {
      // the page stays until the browser has arrived, and may be tapped a second time
      if (reopening) return
      if (count > depth) return otherwise()
      reopening = setTimeout(() => (reopening = undefined), PATIENCE)
      window.history.go(-count)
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
  const last = markOf(window.history.state)
  depth = last?.depth ?? 0
  window.history.replaceState({ ...last, depth }, '', window.location.href)
  // a reload has closed the sheet
  if (last?.isSpare) mirror.back(1, window.location.hash)
  window.addEventListener('popstate', event => {
    if (awaited) return awaited()
    const byKey = !reopening
    clearTimeout(reopening)
    reopening = undefined
    const target = markOf(event.state)?.depth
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
