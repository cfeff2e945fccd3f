import { watch } from 'vue'
import { useBus } from '@/platform/bus'
import { onShow, usePage } from '@/platform/pageEvents'
import { useRootStore } from '@/store/root'

/**
 * Runs `work` when goods cost something else than before, once the calling component's page shows: another user has
 * come, or this one has a health card now or is no newcomer any more (see `renewPrices`).
 */
export function whenPricesChange(work: () => unknown) {
  const page = usePage()
  let isOutdated = false
  function look() {
    if (!isOutdated || page.phase !== 'shown') return
    isOutdated = false
    work()
  }
  function changed() {
    isOutdated = true
    look()
  }
  watch(() => useRootStore().userinfo.userId, changed)
  useBus('pricesChange', changed)
  onShow(look)
}
