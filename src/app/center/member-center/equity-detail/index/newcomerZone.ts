/*
 * Combines the user's state in the root store with a request for goods into one computed flag. The
 * goods are requested when `isNewPerson` is or becomes 1, and each time the page shows, the store
 * is asked to read that mark again.
 */
import { computed, shallowRef, watch } from 'vue'
import { onShow } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'

/** Whether the zone for new users is open to this user and has goods. */
export function useNewcomerZone() {
  const root = useRootStore()
  const hasGoods = shallowRef(false)

  async function load() {
    // Not awaited, so the goods need not wait for it; the computed flag follows `newPersonActive`
    // whenever it changes.
    void decoratePromise(root.getNewPersonConfig())
    const query = { from: 'index', page: 1, page_size: 4 }
    const call = $http.local.get<Reply<unknown[]>>($api.getNewPeopleGoodsList, query, { hideError: true })
    // No reply, null data and an empty list all give false.
    hasGoods.value = Boolean((await askQuietly(call))?.data?.length)
  }
  watch(
    () => root.isNewPerson,
    tag => tag === 1 && load(),
    { immediate: true },
  )
  onShow(() => void decoratePromise(root.getIsNewPerson()))

  return computed(() => hasGoods.value && Boolean(root.newPersonActive && (!root.isLogin || root.isNewPerson)))
}
