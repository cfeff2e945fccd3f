/** A level; its number is its index in the list. */
export interface LevelStep {
  /** lowest health value of the level */
  health_val: number
}

/** The dial shows the levels V0 to V8. */
export const TOP = 8

/** The level that a health value has reached. */
export const levelAt = (value: number, levels: LevelStep[]) =>
  Math.max(
    0,
    levels.findLastIndex(({ health_val }) => value >= health_val),
  )

/**
 * How much of the dial is filled, from 0 to 1. Between two levels it grows by quarters, and stays at three of them until
 * the next level is reached.
 */
export function dialFill(value: number, levels: LevelStep[]) {
  const level = levelAt(value, levels)
  const [from = 0, to] = [levels[level]?.health_val, levels[level + 1]?.health_val]
  const done = to === undefined || level >= TOP ? 0 : (value - from) / (to - from)
  return Math.min(TOP, level + Math.min(3, Math.ceil(Math.max(0, done) * 4)) / 4) / TOP
}
