import { computed, shallowRef, watch } from 'vue'
import { useCountdown } from '@/hooks/useCountdown'
import { onShow } from '@/platform/pageEvents'
import { getStorageSync, removeStorageSync, setStorageSync } from '@/platform/storage'

const KEY = 'getCodeTime'
const SECOND = 1000
const LOCK = 60

/**
 * After a code was sent the next one waits for a minute, which goes on while the page is closed. `count` is what is left
 * of it, from 60 down to 0; nothing when a code can be asked for.
 */
export function useCodeLock() {
  const sentAt = shallowRef<number>()
  const left = useCountdown(() => sentAt.value && sentAt.value + (LOCK + 1) * SECOND)
  const count = computed(() => (left.value ? Math.min(left.value - 1, LOCK) : undefined))

  onShow(() => {
    const time = getStorageSync<number>(KEY)
    if (!time) return
    const passed = Date.now() - time
    // a time still to come was noted before the phone's clock was put right
    if (passed >= 0 && passed < LOCK * SECOND) sentAt.value = time
    else removeStorageSync(KEY)
  })
  watch(count, now => now === undefined && removeStorageSync(KEY))

  return {
    count,
    /** a code is asked for */
    note: () => setStorageSync(KEY, Date.now()),
    /** it is on its way */
    lock: () => (sentAt.value = Date.now()),
  }
}
