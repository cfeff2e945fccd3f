import { shallowRef } from 'vue'
import { useLatest } from '@/hooks/guards'
import type { ResultPair } from '@/platform/result'
import { debounce } from '@/utils/debounceQuick'

/** The places that `find` knows for what the user types. */
export function usePlaceSearch<Place>(find: (keyword: string) => Promise<ResultPair<Place[]>>) {
  const searchValue = shallowRef('')
  const searchList = shallowRef<Place[]>([])
  /** the word whose places are listed; the user may have typed on since */
  const foundFor = shallowRef('')
  const state = shallowRef<'idle' | 'ready' | 'failed'>('idle')
  const latest = useLatest()

  async function ask() {
    const keyword = searchValue.value.trim()
    if (!keyword) return
    const isLatest = latest()
    const [error, places] = await find(keyword)
    if (!isLatest()) return
    state.value = error ? 'failed' : 'ready'
    if (error) return
    searchList.value = places
    foundFor.value = keyword
  }
  const askLater = debounce(ask, 250)

  function type(text: string) {
    searchValue.value = text
    // from now on an answer to an older word is dropped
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
