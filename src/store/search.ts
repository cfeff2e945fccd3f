import { computed, nextTick, reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { searchAll } from '@/utils/services/search'
import { useCityInfoStore } from './cityInfo'
import { useRootStore } from './root'
import { setters } from './setters'
import type { HospitalResult, SearchFilter } from './types'

const PAGE_SIZE = 10
const HISTORY_SIZE = 50
/** code of the central mall among the shops */
const MALL = '000000'

export const filterType = {
  ALL: 'all',
  LOCAL: 'local',
  MALL: 'mall',
  SERVICE: 'service',
  HOSPITAL: 'hospital',
  DOCTOR: 'doctor',
} as const satisfies Record<string, SearchFilter>

interface Search {
  keyword?: string
  sort?: number
  filterType?: SearchFilter
  /** the next page of the last search, or the same one again after a failure */
  loadMore?: boolean
  /** asks anew for all results that show; they stay in their places meanwhile */
  renew?: boolean
}

/** Where a search looks: in which shops, for what kind of goods, around which place. */
function scope(filter: SearchFilter) {
  const { ad_info, location } = useCityInfoStore().positionCity
  const place = {
    adcode: ad_info?.adcode ?? '',
    city_name: ad_info?.city ?? '',
    lon: '' as unknown,
    lat: '' as unknown,
  }
  const shops = useRootStore().currentFinanceCode.split(',').filter(Boolean)
  const all = shops.includes(MALL) ? shops : [...shops, MALL]

  if (filter === 'local')
    return { ...place, finance_code: shops.filter(code => code !== MALL).join(), is_product_type: 0 }
  if (filter === 'mall') return { ...place, finance_code: MALL, is_product_type: 1 }
  if (filter === 'service') return { ...place, finance_code: MALL, is_product_type: 2 }
  if (filter === 'hospital') {
    const here = { lon: location?.lng, lat: location?.lat }
    const beijing = { adcode: 110101, city_name: '北京市', lat: 39.908821, lon: 116.397469 }
    Object.assign(place, here.lon && here.lat ? here : beijing)
  }
  return { ...place, finance_code: all.join(), is_product_type: 0 }
}

/** The search page's history and results. */
export const useSearchStore = /* @__PURE__ */ defineStore('search', () => {
  const state = reactive({
    /** newest first */
    words: [] as string[],
    goodsList: [] as object[],
    hospitalList: [] as HospitalResult[],
    /** of the list that the last search has filled */
    listState: 'loading' as 'loading' | 'more' | 'end' | 'empty' | 'failed',
    /** offset that the result lists are bound to, and the last one that they reported */
    scrollTop: 0,
    scrollTopOld: 0,
    topShow: false,
    swipeDir: '',
  })

  /** The last search. A new one takes over what it does not set itself. */
  const last = { key_words: '', sort: 1, filterType: 'all' as SearchFilter }
  let running: symbol | undefined
  /** the results that show could not be loaded anew, which comes before any further page */
  let isOutdated = false

  const fieldOf = (filter: SearchFilter) => (filter === 'hospital' ? 'hospitalList' : 'goodsList')

  /** Loads one further page of the last search, or as many as there are again from the first one. */
  async function load(from: number, count = 1) {
    const search = (running = Symbol())
    const { filterType, ...query } = last
    const place = scope(filterType)
    if (!place.finance_code) {
      running = undefined
      Object.assign(state, { goodsList: [], listState: 'empty' })
      return
    }
    const answers = await Promise.all(
      Array.from({ length: count }, (_, index) =>
        searchAll({ ...place, ...query, page_index: from + index, page_size: PAGE_SIZE }),
      ),
    )
    if (search !== running) return
    running = undefined
    const hasFailed = answers.some(([error]) => error)
    isOutdated = hasFailed && from === 1
    if (hasFailed) return void (state.listState = 'failed')

    const field = fieldOf(filterType)
    const part = filterType === 'hospital' ? 'StoreDetail' : 'ProductDetail'
    const found = answers.flatMap(([, reply]) => reply?.data?.[part] ?? [])
    const rows = from === 1 ? found : [...state[field], ...found]
    Object.assign(state, { [field]: rows })
    if (found.length >= PAGE_SIZE * count) state.listState = 'more'
    else state.listState = rows.length ? 'end' : 'empty'
  }

  function setWords(word: string) {
    state.words = [word, ...state.words].slice(0, HISTORY_SIZE)
  }

  return {
    ...toRefs(state),
    financeCode: computed(() => useRootStore().currentFinanceCode),
    userLocation: computed(() => useCityInfoStore().positionCity),

    ...setters(state, {
      setGoodsList: 'goodsList',
      setHospitalList: 'hospitalList',
      setScrollTop: 'scrollTop',
      setScrollTopOld: 'scrollTopOld',
      setTopShow: 'topShow',
      setSwipe: 'swipeDir',
    }),
    setWords,
    cleanWords() {
      state.words = []
    },

    async storageWord(word: string) {
      state.words = state.words.filter(known => known !== word)
      setWords(word)
    },

    /** Searches anew, for the next page of the last search, or again for what it has found. */
    async queryGoodsList({ keyword, sort, filterType, loadMore = false, renew = false }: Search = {}) {
      Object.assign(last, {
        key_words: keyword ?? last.key_words,
        sort: sort ?? last.sort,
        filterType: filterType ?? last.filterType,
      })
      const field = fieldOf(last.filterType)
      const pages = Math.ceil(state[field].length / PAGE_SIZE)
      const isLoading = state.listState === 'loading'
      // who waits at the end of the list for a further page gets it together with the renewed ones
      if (renew && pages) return load(1, isLoading ? pages + 1 : pages)
      if (loadMore) {
        if (isLoading || !pages || state.listState === 'end') return
        state.listState = 'loading'
        if (running) return load(1, pages + 1)
        return isOutdated ? load(1, pages) : load(pages + 1)
      }

      Object.assign(state, { [field]: [], listState: 'loading' })
      // the list reacts to changes only, so the offset must not be 0 already when it is set to 0
      state.scrollTop = state.scrollTopOld
      void nextTick(() => (state.scrollTop = 0))
      await load(1)
    },
  }
})
