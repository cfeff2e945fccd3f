import { onScopeDispose, shallowRef, watch } from 'vue'

/** How long content waits for a part above it, in ms. */
const PATIENCE = 2000

/**
 * Turns true once `isSettled` does or the page says so, at the latest after 2 s. What stands below a part that may turn
 * out empty shows from then on, so that nothing moves under the user's thumb:
 *
 *     const { answer: tips, state } = useLoad(getTipsApi)
 *     const settled = useSettled(() => state.value !== 'loading')
 *
 *     <Tips v-if="tips?.length" :tips />
 *     <Skeleton v-if="!settled" is-show-box box-hight="300rpx" />
 *     <main :class="{ 'kv-waits': !settled }">…</main>
 *
 * Where the part needs the page's record first, the 2 s begin when `isAsked` turns true.
 */
export function useSettled(isSettled = () => false, isAsked = () => true) {
  const settled = shallowRef(false)
  const settle = () => (settled.value = true)
  let timer: ReturnType<typeof setTimeout> | undefined
  watch(isAsked, now => now && (timer ??= setTimeout(settle, PATIENCE)), { immediate: true })
  watch(isSettled, now => now && settle(), { immediate: true })
  onScopeDispose(() => clearTimeout(timer))
  return settled
}
