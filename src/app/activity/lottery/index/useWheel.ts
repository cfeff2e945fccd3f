import { onScopeDispose, shallowRef } from 'vue'

const CELLS = 8
/** ms from one cell to the next at full speed */
const STEP = 50
/** ms that each step of the last round takes longer than the one before */
const SLOWDOWN = 35
/** full rounds before the wheel stops */
const ROUNDS = 4

/**
 * The light that runs around a wheel of eight cells. `spin` starts it, `stopAt` slows it down until it stops at a cell,
 * and `reset` turns it off when there is no result.
 */
export function useWheel() {
  const litCell = shallowRef<number>()
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  function moveOn() {
    litCell.value = ((litCell.value ?? -1) + 1) % CELLS
  }
  function spin() {
    clearTimeout(timer)
    moveOn()
    timer = setTimeout(spin, STEP)
  }
  function reset() {
    clearTimeout(timer)
    litCell.value = undefined
  }
  /** Resolves when the light has stopped; at once for a cell that the wheel does not have. */
  async function stopAt(cell: number) {
    if (cell < 0 || cell >= CELLS) return reset()
    clearTimeout(timer)
    const steps = ((cell - (litCell.value ?? 0) + CELLS) % CELLS) + ROUNDS * CELLS
    for (let left = steps; left > 0; left--) {
      moveOn()
      await new Promise(resolve => (timer = setTimeout(resolve, STEP + Math.max(0, CELLS + 1 - left) * SLOWDOWN)))
    }
  }
  return { litCell, spin, reset, stopAt }
}
