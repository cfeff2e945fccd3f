import { shallowRef } from 'vue'
import { useLatest } from '@/hooks/guards'
import { type PointLike, type SuggestedPlace, suggestPlaces } from '@/platform/map'
import { debounce } from '@/utils/debounceQuick'

/** The places that fit what the user types, within a city and measured from a point. */
export function usePlaceSearch(where: () => { region: string; location: PointLike }) {
  const searchValue = shallowRef('')
  const searchList = shallowRef<SuggestedPlace[]>([])
  /** the word whose places are listed; it can be older than what stands in the field */
  const foundFor = shallowRef('')
  const state = shallowRef<'idle' | 'ready' | 'failed'>('idle')
  const latest = useLatest()

  async function ask() {
    const keyword = searchValue.value.trim()
    if (!keyword) return
    const isLatest = latest()
    const [error, places] = await suggestPlaces({ keyword, ...where(), policy: 2 })
    if (!isLatest()) return
    state.value = error ? 'failed' : 'ready'
    if (error) return
    searchList.value = places
    foundFor.value = keyword
  }
  const askLater = debounce(ask, 250)

  function type(text: string) {
    searchValue.value = text
    // the answer to an older word comes too late from now on
    latest()
    askLater()
  }
  function cancel() {
    type('')
    searchList.value = []
    foundFor.value = ''
    state.value = 'idle'
  }
  return { searchValue, searchList, foundFor, state, type, cancel, retry: ask }
}
