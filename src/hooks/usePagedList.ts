import { hasInjectionContext, inject, nextTick, type Ref, ref, shallowRef, watch } from 'vue'
import { afterFrame } from '@/platform/afterFrame'
import { showToast } from '@/platform/feedback'
import { reconnections } from '@/platform/network'
import { PAGE } from '@/platform/pageEvents'
import { raise } from '@/platform/pages'
import type { ResultPair } from '@/platform/result'
import { needsSignIn } from '@/utils/accepted'
import { quietly } from '@/utils/appRequest'
import { readReply, type ReplyOf, type ServiceCall } from '@/utils/askFor'
import { useLatest } from './guards'
import { NOT_REFRESHED } from './useLoad'
import { whenPricesChange } from './whenPricesChange'
import { whenSignedIn } from './whenSignedIn'

/**
 * `more`: a further page may follow. `end`, `empty`: all is shown, or there was nothing to show. `signedOut`: the
 * service wants a signed-in user.
 */
export type ListState = 'loading' | 'more' | 'end' | 'empty' | 'failed' | 'signedOut'

/** One page of rows, and what the service says about further pages. The first of these fields that it sends decides. */
export interface ListPage<Row> {
  rows: Row[] | null | undefined
  /** a further page follows */
  more?: boolean
  /** number of all rows */
  total?: number
  /** number of all pages */
  pages?: number
}

/** A reply whose `data` are the rows. */
interface ListReply<Row> {
  data: Row[] | null
  total?: number
}

interface Options<Row> {
  /** number of the first page, 1 by default */
  first?: number
  /** rows of a full page: a shorter page is the last one. Without `size` the list ends with an empty page. */
  size?: number
  /** identifies a row: one that the service sends again replaces the one shown */
  key?: (row: Row) => unknown
  /** The rows hold prices, which are the user's own: they are loaded anew when these change. */
  priced?: boolean
  /** a reload begins again with the first page alone, since it brings other rows */
  startsOver?: boolean
}

export interface PagedList<Row> {
  /** the shown rows; a page may change or remove some */
  rows: Ref<Row[]>
  state: Readonly<Ref<ListState>>
  /**
   * Loads all shown pages anew, after a pull-down only the first one. Rows, length and place stay until the answers are
   * there; an answer still on its way is dropped.
   */
  reload: () => Promise<void>
  /** Empties the list and loads it, for another tab, filter or word. */
  restart: () => Promise<void>
  /** Loads the next page, unless one is on its way or all is shown. After a failure it tries the same page again. */
  next: () => Promise<void>
  /** What the user asks for at the end of the list: the same as `next`. */
  retry: () => Promise<void>
  /**
   * Loads all shown pages anew without the loading state, for a page that comes to the front again or a row that the user
   * has changed. The first time it loads the list: `onShow(renew)`.
   */
  renew: () => Promise<void>
}

/** How near the end of the page still counts as its bottom, in px. */
const BOTTOM = 50
/** Pages that may follow one another without the user scrolling; more means that the rows are not on the screen. */
const FILL = 5

/**
 * A list that grows page by page:
 *
 *     const { rows, state, reload, next } = usePagedList(page => getCouponListApi({ page }))
 *     onLoad(reload)
 *     onReachBottom(next)
 *
 * Replies of another form are read by `read`, which stands before `key`: the compiler learns from it what a row is.
 */
export function usePagedList<Value, Row>(
  load: (page: number) => Promise<Value>,
  options: Options<Row> & { read: (answer: NonNullable<ReplyOf<Value>>) => ListPage<Row> },
): PagedList<Row>
export function usePagedList<Row>(
  load: (page: number) => Promise<ResultPair<ListPage<Row> | ListReply<Row>>>,
  options?: Options<Row>,
): PagedList<Row>
export function usePagedList<Row>(
  load: (page: number) => Promise<ListPage<Row> | ListReply<Row>>,
  options?: Options<Row>,
): PagedList<Row>
export function usePagedList<Answer, Row>(
  load: (page: number) => Promise<ResultPair<Answer>>,
  options: Options<Row> & { read: (answer: NonNullable<Answer>) => ListPage<Row> },
): PagedList<Row>
export function usePagedList<Row>(
  load: (page: number) => ServiceCall<unknown>,
  {
    first = 1,
    size,
    key,
    startsOver,
    priced,
    read = readPlain,
  }: Options<Row> & { read?: (answer: never) => ListPage<Row> } = {},
): PagedList<Row> {
  const rows = ref([]) as Ref<Row[]>
  const state = shallowRef<ListState>('loading')
  const latest = useLatest()
  const screen = hasInjectionContext() ? inject(PAGE, undefined) : undefined

  let nextPage = first
  let busy = false
  /** the load on its way has begun in this very moment */
  let isNew = false
  let filled = 0
  let isAsked = false
  /** the shown pages could not be loaded anew, so this is what a retry does */
  let isOutdated = false
  let restarts = 0

  const ask = (page: number) => readReply(quietly(async () => load(page)))

  /** Loads one further page, or as many as there are again from the first one. */
  async function fetch(from: number, count = 1) {
    const isLatest = latest()
    busy = isAsked = isNew = true
    queueMicrotask(() => (isNew = false))
    const answers = await Promise.all(Array.from({ length: count }, (_, index) => ask(from + index)))
    if (!isLatest()) return
    busy = false

    let found = from === first ? [] : rows.value
    let more = true
    let page = from
    for (const [reason, answer] of answers) {
      // the list has become shorter: what lies behind its end does not matter
      if (!more) break
      if (reason) {
        isOutdated = from === first
        rows.value = withLatest(answers.flatMap(([, other]) => (other ? (read(other as never).rows ?? []) : [])))
        state.value = needsSignIn(reason) ? 'signedOut' : 'failed'
        // the state shows at the end of the rows, and the user is at their top
        if (screen?.refreshing && rows.value.length) showToast(NOT_REFRESHED)
        return
      }
      const answered = read(answer as never)
      const fresh = answered.rows ?? []
      found = merge(found, fresh, key)
      more = hasMore(answered, fresh.length, page++, found.length)
    }
    isOutdated = false
    rows.value = found
    nextPage = page
    state.value = more ? 'more' : found.length ? 'end' : 'empty'
    if (more) void fill()
  }

  /** The shown rows, each as the service has just sent it if it has. */
  function withLatest(sent: Row[]) {
    if (!key || !sent.length) return rows.value
    const latestRows = new Map(sent.map(row => [key(row), row]))
    return rows.value.map(row => latestRows.get(key(row)) ?? row)
  }

  function hasMore({ more, total, pages }: ListPage<Row>, count: number, page: number, length: number) {
    if (more !== undefined) return more
    // an empty page before the promised total would be followed by empty pages for ever
    if (total !== undefined) return count > 0 && length < total
    if (pages !== undefined) return page - first + 1 < pages
    return size ? count >= size : count > 0
  }

  /** Rows that do not reach the end of the screen leave nothing to scroll: the page is at its bottom already. */
  async function fill() {
    await nextTick()
    const box = screen?.scroller
    if (!screen || !box?.clientHeight) return
    if (box.scrollHeight - box.scrollTop - box.clientHeight >= BOTTOM) filled = 0
    else if (filled++ < FILL) raise(screen, 'reachBottom')
  }

  /** Loads the shown pages anew, at least one. After a pull-down the user is at the top, where one is enough. */
  const fetchAgain = () => fetch(first, screen?.refreshing ? 1 : Math.max(1, nextPage - first))

  async function reload() {
    filled = 0
    state.value = 'loading'
    await (startsOver ? fetch(first) : fetchAgain())
  }
  async function restart() {
    rows.value = []
    nextPage = first
    // the browser would hold on to what stands below the empty list, and so show the end of the new one
    const box = screen?.scroller
    const restarted = ++restarts
    if (box) box.style.overflowAnchor = 'none'
    await reload()
    if (box && restarted === restarts) afterFrame(() => (box.style.overflowAnchor = ''))
  }
  async function next() {
    if (busy || state.value === 'end' || state.value === 'empty') return
    if (isOutdated) return reload()
    state.value = 'loading'
    await fetch(nextPage)
  }
  async function renew() {
    if (nextPage > first) await fetchAgain()
    // a page that opens loads and shows at once; a load that began earlier may not know what has changed since
    else if (!isNew) await reload()
  }

  function retry() {
    filled = 0
    return next()
  }

  whenSignedIn(() => state.value === 'signedOut' && reload())
  watch(reconnections, () => {
    // who reads further down in a list that starts over would lose their place
    const isFree = !startsOver || !screen?.scroller?.scrollTop
    // without rows `ListEnd` asks
    if (state.value === 'failed' && rows.value.length && isFree) void next()
  })
  if (priced && screen) whenPricesChange(() => isAsked && fetchAgain())
  return { rows, state, reload, restart, next, retry, renew }
}

function readPlain<Row>(answer: ListPage<Row> | ListReply<Row>): ListPage<Row> {
  return 'rows' in answer ? answer : { rows: answer.data, total: answer.total }
}

function merge<Row>(shown: Row[], fresh: Row[], key: ((row: Row) => unknown) | undefined) {
  if (!key) return [...shown, ...fresh]
  const merged = new Map(shown.map(row => [key(row), row]))
  for (const row of fresh) merged.set(key(row), row)
  return [...merged.values()]
}
