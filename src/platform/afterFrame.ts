/**
 * Calls `action` once the next frame is painted: a timer set before a frame is painted runs after it. The layout is known
 * then, and asking for it costs nothing.
 */
export const afterFrame = (action: () => void) => requestAnimationFrame(() => setTimeout(action))
