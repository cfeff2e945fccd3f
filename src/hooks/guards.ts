import { getCurrentScope, onScopeDispose, shallowRef } from 'vue'

/** Two taps of one finger come within this time. */
const DOUBLE_TAP = 500

interface Guarded<Values extends unknown[], Result> {
  (...values: Values): Promise<Result | undefined>
  /** a call is under way; a template that reads it follows it */
  readonly busy: boolean
}

/**
 * Lets one call through at a time: what orders, pays or exchanges happens once however often the user taps. Calls that
 * come meanwhile, or right after the start of one that ended at once, do nothing and answer with nothing.
 */
export function oneAtATime<Values extends unknown[], Result>(
  work: (...values: Values) => Result | Promise<Result>,
  pause = DOUBLE_TAP,
): Guarded<Values, Result> {
  const busy = shallowRef(false)
  let free = 0
  const guarded = async (...values: Values) => {
    if (busy.value || Date.now() < free) return undefined
    busy.value = true
    free = Date.now() + pause
    try {
      return await work(...values)
    } finally {
      busy.value = false
    }
  }
  return Object.defineProperty(guarded, 'busy', { get: () => busy.value }) as Guarded<Values, Result>
}

/**
 * Tells a slow answer that something newer was asked for. Take a mark before the request and ask it afterwards:
 *
 *     const isLatest = latest()
 *     const [, detail] = await getDetailApi(id)
 *     if (isLatest()) shown.value = detail
 */
export function useLatest() {
  let last = 0
  if (getCurrentScope()) onScopeDispose(() => last++)
  return () => {
    const mine = ++last
    return () => mine === last
  }
}
