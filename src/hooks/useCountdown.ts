import {
  computed,
  getCurrentScope,
  hasInjectionContext,
  inject,
  type MaybeRefOrGetter,
  onScopeDispose,
  readonly,
  shallowRef,
  toValue,
  watch,
} from 'vue'
import { PAGE } from '@/platform/pageEvents'
import { localTime } from '@/utils/localTime'

const SECOND = 1000
const MINUTE = 60 * SECOND
const wholeSecond = () => Math.floor(Date.now() / SECOND) * SECOND

const clock = shallowRef(wholeSecond())
let readers = 0
let timer: ReturnType<typeof setTimeout> | undefined

function tick() {
  clock.value = wholeSecond()
  timer = setTimeout(tick, SECOND - (Date.now() % SECOND))
}

/**
 * The present second in ms, for as long as the calling component lives. All callers share one clock, so any number of
 * countdowns needs a single timer and changes at the same moment.
 */
export function useClock() {
  if (!readers++) tick()
  if (getCurrentScope()) {
    onScopeDispose(() => {
      if (!--readers) clearTimeout(timer)
    })
  }
  return readonly(clock)
}

/** The present minute in ms, for what need not change with every second. */
export function useMinute() {
  const now = useClock()
  return computed(() => Math.floor(now.value / MINUTE) * MINUTE)
}

/** Today's date, "2026-12-31". It moves on at midnight on a page that is left open. */
export function useToday() {
  const now = useClock()
  return computed(() => localTime(new Date(now.value)).slice(0, 10))
}

/**
 * Whole seconds until a deadline given in ms, 0 without one. They are computed from the deadline, so they are right
 * again after the app was in the background.
 *
 * `ended` is called once when a deadline passes, one second late, so that the service considers it passed as well. If
 * the page is covered, the call waits until it shows again. A deadline that had passed when it was set calls nothing.
 */
export function useCountdown(deadline: MaybeRefOrGetter<number | undefined>, ended?: () => unknown) {
  const now = useClock()
  const page = hasInjectionContext() ? inject(PAGE, undefined) : undefined
  const seconds = computed(() => Math.max(0, Math.floor(((toValue(deadline) || 0) - now.value) / SECOND)))

  if (ended) {
    let awaited: number | undefined
    watch(
      [() => toValue(deadline), now, () => page?.phase === 'covered'] as const,
      ([end, present, covered]) => {
        if (!end) awaited = undefined
        else if (end >= present) awaited = end
        else if (awaited === end && present - end >= SECOND && !covered) {
          awaited = undefined
          ended()
        }
      },
      { immediate: true },
    )
  }
  return seconds
}
