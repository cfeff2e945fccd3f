import { computed, type Ref, shallowRef, watch } from 'vue'
import { useCityInfoStore } from '@/store/cityInfo'
import { suggestPlaces } from '@/platform/map'
import { push } from '@/utils/router'
import type { Point } from './nearby'
import { usePlaceSearch } from '../search'

/** The search for places within a city, which the user can change. When the user chooses another city, the map moves there. */
export function useCitySearch(given: string | undefined, start: Point, followsPhone: Ref<boolean>) {
  const cities = useCityInfoStore()
  const city = shallowRef(given ?? '')
  const region = computed(() => city.value || cities.cityInfo.name || '北京市')
  /** the cursor is in the search field */
  const focus = shallowRef(false)
  const search = usePlaceSearch(keyword => suggestPlaces({ keyword, region: region.value, location: start, policy: 2 }))

  function cancel() {
    focus.value = false
    search.cancel()
  }
  function chooseCity() {
    followsPhone.value = true
    push('/app/local/area/select-city')
  }
  watch(
    () => cities.cityInfo,
    ({ location }) => {
      if (!location?.lat || !followsPhone.value) return
      city.value = ''
      cancel()
    },
  )
  return { ...search, region, focus, cancel, chooseCity }
}
