import { onScopeDispose, watch } from 'vue'
import { onHide, onShow, usePage } from '@/platform/pageEvents'
import { takeBackKey } from '@/platform/pages'

/**
 * While `isOpen` holds, the phone's back key calls `close` instead of closing the page: from the second step of a form
 * back to the first.
 */
export function useBackKey(isOpen: () => boolean, close: () => void) {
  const page = usePage()
  let release: (() => void) | undefined

  function settle() {
    // while the page is covered, the key belongs to the pages above it
    const holds = isOpen() && page.phase !== 'covered'
    if (holds)
      release ??= takeBackKey(() => {
        release = undefined
        close()
      })
    else {
      release?.()
      release = undefined
    }
  }
  watch(isOpen, settle, { immediate: true, flush: 'sync' })
  onShow(settle)
  onHide(settle)
  onScopeDispose(() => release?.())
}
