import { shallowRef, watch } from 'vue'
import { useLatest } from '@/hooks/guards'
import { whenPricesChange } from '@/hooks/whenPricesChange'
import { showToast } from '@/platform/feedback'
import { pageScrollTo } from '@/platform/pageControls'
import { onShow, usePage } from '@/platform/pageEvents'
import { useCityInfoStore, useRootStore, useSearchStore } from '@/store'
import type { SearchFilter } from '@/store/types'
import { push } from '@/utils/router'
import { decoded, searchWord } from '@/utils/text'
import { isKind, kinds } from './kinds'

export const sorts = { mixed: 1, sales: 4 } as const

/** The path that the preset word opens. Only paths of the app are allowed: the address may come from outside. */
const pathInApp = (path: string) => (/^\/?(app|pages|views)\/[\w/-]+(\?|$)/.test(path) ? path : '')

/** The word that is looked for, what kind of results, and whether the user is still typing. */
export function useSearch() {
  const page = usePage()
  const { keywordName: preset = '', realKeyword = '', path_url = '', pageType } = page.query
  const root = useRootStore()
  const cities = useCityInfoStore()
  const store = useSearchStore()

  /** what the field shows */
  const text = shallowRef('')
  /** what was searched last */
  const word = shallowRef('')
  const kind = shallowRef<SearchFilter>(isKind(pageType) ? pageType : 'all')
  const sort = shallowRef<number>(sorts.mixed)
  const isTyping = shallowRef(true)

  function markStep() {
    const step = kinds.find(entry => entry.kind === kind.value)?.step
    if (step) root.SET_PAGE_LINK({ ...step })
  }
  onShow(markStep)

  /** the service has not said yet which shop is near the user */
  let isShopUnknown = false
  async function findShop() {
    isShopUnknown = (await cities.getNearbyFinanceCode()) === undefined
  }

  const latest = useLatest()
  async function run(renew = false) {
    const isLatest = latest()
    // the doctors are loaded by their own list
    if (kind.value === 'doctor') return
    const needsShop = kind.value === 'all' || kind.value === 'local'
    if (needsShop && isShopUnknown) {
      store.listState = 'loading'
      await findShop()
      if (!isLatest()) return
      // a search for everything still finds what the mall sends anywhere
      if (isShopUnknown && kind.value === 'local') return void (store.listState = 'failed')
    }
    await store.queryGoodsList({ keyword: word.value, filterType: kind.value, sort: sort.value, renew })
  }

  /** Begins a search without the old results, which the user would take for the new ones. */
  function start() {
    store.setGoodsList([])
    store.setHospitalList([])
    sort.value = sorts.mixed
    markStep()
    pageScrollTo({ scrollTop: 0, duration: 0 }, page)
    return run()
  }

  function type(typed: string) {
    text.value = searchWord(typed)
    isTyping.value = true
  }

  function search(wanted: { keyword?: string; kind?: SearchFilter } = {}) {
    const typed = wanted.keyword?.trim() ?? ''
    const path = pathInApp(decoded(path_url, ''))
    isTyping.value = true
    if (!typed && preset && path) return push(path.replace(/^\/?/, '/'))
    const keyword = typed || (preset && (realKeyword || preset))
    if (!keyword) return showToast('请输入搜索内容')
    text.value = word.value = keyword
    if (wanted.kind) kind.value = wanted.kind
    isTyping.value = false
    void store.storageWord(keyword)
    void start()
  }

  function choose(chosen: SearchFilter) {
    kind.value = chosen
    void start()
  }
  function sortBy(code: number) {
    sort.value = code
    void run()
  }

  /** Results depend on the shops around the user's position. */
  async function searchAroundPosition() {
    // what is near the former place would read as near the new one
    store.setHospitalList([])
    store.setGoodsList([])
    isShopUnknown = true
    if (isTyping.value) await findShop()
    else await run()
  }
  watch(() => cities.positionCity, searchAroundPosition)
  whenPricesChange(() => isTyping.value || run(true))
  if (!root.currentFinanceCode && cities.hasOpenedLocation) void searchAroundPosition()

  return { preset, text, word, kind, sort, isTyping, type, search, choose, sortBy, retry: () => run() }
}
