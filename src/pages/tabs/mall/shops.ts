import { shallowRef, watch } from 'vue'
import { useLatest } from '@/hooks/guards'
import type { ListState } from '@/hooks/usePagedList'
import { onShow } from '@/platform/pageEvents'
import { decoratePromise } from '@/platform/result'
import { useCityInfoStore } from '@/store/cityInfo'
import { useRootStore } from '@/store/root'
import type { LocalShopEntry } from '@/store/types'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'

/**
 * The shops that deliver to the user, nearest first; looked for anew on each return to the page and in each new place.
 * The last ones stay until others are found.
 */
export function useShops() {
  const shops = shallowRef<LocalShopEntry[]>([])
  const state = shallowRef<ListState>('loading')
  const cityInfo = useCityInfoStore()
  const latest = useLatest()
  /** the place of a search on its way */
  let asked: string | undefined

  async function search() {
    const { lat = 0, lng = 0 } = cityInfo.positionCity.location ?? {}
    const lon_lat = `${lng},${lat}`
    if (asked === lon_lat) return
    asked = lon_lat
    state.value = 'loading'
    const isLatest = latest()
    const query = { channel_id: 1, page_index: 1, page_size: 10, lon_lat, keywords: '', activity_state: 1 }
    const [, reply] = await decoratePromise(
      $http.local.get<Reply<LocalShopEntry[] | null>>($api.getShopSearch, query, { hideError: true }),
    )
    if (!isLatest()) return
    asked = undefined
    if (Number(reply?.code) !== 200) {
      state.value = 'failed'
      return
    }
    const found = reply!.data ?? []
    state.value = found.length ? 'end' : 'empty'
    if (!found.length) return
    shops.value = found
    useRootStore().SET_CURRENT_FINANCE_CODE(String(found[0]!.finance_code ?? ''))
  }

  watch(
    () => cityInfo.positionCity,
    place => place.fullname && search(),
    { immediate: true },
  )
  onShow(search)
  return { shops, state, search }
}
