import { getCurrentScope, onScopeDispose, shallowRef } from 'vue'
import { hideToast, useWaiting } from '@/platform/feedback'
import { holdTappedButton } from '@/platform/tappedButton'

/** The second tap of a double tap comes within this time, in ms. */
const DOUBLE_TAP = 500

interface Guarded<Values extends unknown[], Result> {
  (...values: Values): Promise<Result | undefined>
  /** a call is under way; reactive, so that templates can read it */
  readonly busy: boolean
}

/**
 * Runs one call at a time, so that a double tap never orders, pays or exchanges twice. Further calls during that time,
 * or within `pause` ms of its start, do nothing and resolve with nothing. The tapped button shows that it is under way.
 */
export function oneAtATime<Values extends unknown[], Result>(
  work: (...values: Values) => Result | Promise<Result>,
  pause = DOUBLE_TAP,
): Guarded<Values, Result> {
  const busy = shallowRef(false)
  let pausedUntil = 0
  const guarded = async (...values: Values) => {
    if (busy.value || Date.now() < pausedUntil) return undefined
    busy.value = true
    pausedUntil = Date.now() + pause
    const release = holdTappedButton()
    try {
      return await work(...values)
    } finally {
      busy.value = false
      release()
    }
  }
  return Object.defineProperty(guarded, 'busy', { get: () => busy.value }) as Guarded<Values, Result>
}

/**
 * `oneAtATime` for whatever sends what stands on the calling page: an order, a booking, a form. Until it is done, nothing
 * can be changed there, since that would look as if it had been sent as well. Questions can still be answered, and the way
 * back stays open. It must not wait for a sheet of the page or for another app. To be called in `setup`:
 *
 *     const book = useSubmit(async () => { … }, '正在预约')
 */
export function useSubmit<Values extends unknown[], Result>(
  work: (...values: Values) => Result | Promise<Result>,
  text = '正在提交',
): Guarded<Values, Result> {
  const { showLoading, hideLoading } = useWaiting()
  return oneAtATime(async (...values: Values) => {
    // what was refused before would look like the answer to this
    hideToast()
    showLoading(text)
    try {
      return await work(...values)
    } finally {
      hideLoading()
    }
  })
}

interface GuardedRows<Row, Values extends unknown[], Result> extends Guarded<[row: Row, ...values: Values], Result> {
  /** whether the call of this row is under way; reactive, too */
  isBusy(row: Row): boolean
}

/**
 * `oneAtATime` for each row of a list: while one row waits for its answer, a tap on another one is not lost. `keyOf` tells
 * the rows apart:
 *
 *     const claim = oneAtATimeEach(({ id }: Voucher) => id, async voucher => { … })
 *
 *     <KvButton :busy="claim.isBusy(voucher)" @click="claim(voucher)">领取</KvButton>
 */
export function oneAtATimeEach<Row, Values extends unknown[], Result>(
  keyOf: (row: Row) => unknown,
  work: (row: Row, ...values: Values) => Result | Promise<Result>,
  pause = DOUBLE_TAP,
): GuardedRows<Row, Values, Result> {
  const guards = new Map<unknown, Guarded<[Row, ...Values], Result>>()
  const running = shallowRef(0)
  const guarded = async (row: Row, ...values: Values) => {
    const key = keyOf(row)
    const guard = guards.get(key) ?? oneAtATime(work, pause)
    guards.set(key, guard)
    running.value++
    try {
      return await guard(row, ...values)
    } finally {
      running.value--
    }
  }
  const isBusy = (row: Row) => running.value > 0 && Boolean(guards.get(keyOf(row))?.busy)
  return Object.defineProperties(guarded, {
    busy: { get: () => running.value > 0 },
    isBusy: { value: isBusy },
  }) as GuardedRows<Row, Values, Result>
}

/**
 * Finds out whether a slow answer is outdated. Call `latest` before each request; the function that it returns then
 * says whether no newer request has begun:
 *
 *     const latest = useLatest()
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
