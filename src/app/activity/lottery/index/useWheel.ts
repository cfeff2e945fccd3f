import { onScopeDispose, shallowRef } from 'vue'

const CELLS = 8
/** ms from one cell to the next while it turns freely */
const STEP = 50
const ROUNDS = 4

/**
 * The light that runs around a wheel of eight cells. `turn` sets it going, `stopAt` slows it down until it rests on a
 * cell, and `rest` puts it out when there is nothing to stop at.
 */
export function useWheel() {
  const lit = shallowRef<number>()
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  function turn() {
    clearTimeout(timer)
    lit.value = ((lit.value ?? -1) + 1) % CELLS
    timer = setTimeout(turn, STEP)
  }
  function rest() {
    clearTimeout(timer)
    lit.value = undefined
  }
  function stopAt(cell: number) {
    clearTimeout(timer)
    if (cell < 0 || cell >= CELLS) {
      rest()
      return Promise.resolve()
    }
    return new Promise<void>(stopped => {
      let left = ((cell - (lit.value ?? 0) + CELLS) % CELLS) + ROUNDS * CELLS
      const step = () => {
        if (!left--) return stopped()
        lit.value = ((lit.value ?? 0) + 1) % CELLS
        // the last round takes its time
        timer = setTimeout(step, STEP + Math.max(0, CELLS - left) * 35)
      }
      step()
    })
  }
  return { lit, turn, rest, stopAt }
}
