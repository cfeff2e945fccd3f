/** Touch listeners that report sideways swipes: 1 for the next page, -1 for the one before. */
export function useSwipe(turn: (step: 1 | -1) => void) {
  let start: { x: number; y: number } | undefined
  return {
    touchstart: ({ touches }: TouchEvent) => {
      const [finger] = touches
      start = touches.length === 1 && finger ? { x: finger.clientX, y: finger.clientY } : undefined
    },
    touchend: ({ changedTouches: [finger] }: TouchEvent) => {
      if (!start || !finger) return
      const [x, y] = [finger.clientX - start.x, finger.clientY - start.y]
      if (Math.abs(x) > 70 && Math.abs(x) > 2 * Math.abs(y)) turn(x < 0 ? 1 : -1)
    },
  }
}
