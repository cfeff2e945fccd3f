import { computed, shallowRef, watch } from 'vue'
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
 * Those of the same place stay when they cannot be read again.
 */
export function useShops() {
  const cityInfo = useCityInfoStore()
  const place = computed(() => {
    const { lat = 0, lng = 0 } = cityInfo.positionCity.location ?? {}
    return `${lng},${lat}`
  })
  /** the shops of the last answer, and the place that it is about */
  const found = shallowRef<{ place: string; shops: LocalShopEntry[] }>({ place: '', shops: [] })
  const state = shallowRef<ListState>('loading')
  const latest = useLatest()
  /** the place of a search on its way */
  let asked: string | undefined

  async function search() {
    const lon_lat = place.value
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
      // a shop of the former place does not deliver to this one
      if (found.value.place !== lon_lat) found.value = { place: lon_lat, shops: [] }
      state.value = 'failed'
      return
    }
    const shops = reply!.data ?? []
    found.value = { place: lon_lat, shops }
    state.value = shops.length ? 'end' : 'empty'
    // without a position, no answer tells that there is no shop
    if (shops.length || cityInfo.hasOpenedLocation)
      useRootStore().SET_CURRENT_FINANCE_CODE(String(shops[0]?.finance_code ?? ''))
  }

  watch(
    () => cityInfo.positionCity,
    position => position.fullname && search(),
    { immediate: true },
  )
  onShow(search)
  return {
    shops: computed(() => (found.value.place === place.value ? found.value.shops : [])),
    /** for the feed of the mall, which changes once the answer for a new place is there */
    nearest: computed(() => found.value.shops[0]),
    state,
    search,
  }
}
