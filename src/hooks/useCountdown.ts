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

const SECOND = 1000
const wholeSecond = () => Math.floor(Date.now() / SECOND) * SECOND

const clock = shallowRef(wholeSecond())
let readers = 0
let timer: ReturnType<typeof setTimeout> | undefined

function tick() {
  clock.value = wholeSecond()
  timer = setTimeout(tick, SECOND - (Date.now() % SECOND))
}

/**
 * The present second in ms, for as long as the calling component lives. All of them read the same clock, so any number
 * of countdowns costs one timer, and they all turn at once.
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

/**
 * Whole seconds until a deadline given in ms, 0 without one. They are worked out from the deadline, so they are right
 * again when the app was away. `ended` is called once for a deadline that passes, a second after the last one has been
 * shown: a service asked again then no longer counts. While the page is covered the call waits until it shows again.
 * Deadlines that had passed before are silent.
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
