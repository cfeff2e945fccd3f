/** A tap handler that a burst of taps runs once, at the first tap. The burst is over when no tap comes for a while. */
export function debounceQuick<Values extends unknown[]>(handler: (...values: Values) => unknown, wait = 300) {
  let last = -Infinity
  return (...values: Values) => {
    const now = Date.now()
    const isFirst = now - last > wait
    last = now
    if (isFirst) handler(...values)
  }
}

/** Runs once calls have stopped coming for `wait` ms, with the values of the last one: for typing and scrolling. */
export function debounce<Values extends unknown[]>(handler: (...values: Values) => unknown, wait: number) {
  let timer: ReturnType<typeof setTimeout> | undefined
  return (...values: Values) => {
    clearTimeout(timer)
    timer = setTimeout(() => handler(...values), wait)
  }
}
