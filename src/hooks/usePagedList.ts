import { hasInjectionContext, inject, nextTick, type Ref, ref, shallowRef } from 'vue'
import { PAGE } from '@/platform/pageEvents'
import { raise } from '@/platform/pages'
import type { ResultPair } from '@/platform/result'
import { needsSignIn } from '@/utils/accepted'
import { quietly } from '@/utils/appRequest'
import { readReply, type ReplyOf, type ServiceCall } from '@/utils/askFor'
import { useLatest } from './guards'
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
}

export interface PagedList<Row> {
  /** the shown rows; a page may change or remove some */
  rows: Ref<Row[]>
  state: Readonly<Ref<ListState>>
  /** Loads the first page anew. The shown rows stay until it is there; an answer still on its way is dropped. */
  reload: () => Promise<void>
  /** Empties the list and loads it, for another tab, filter or word. */
  restart: () => Promise<void>
  /** Loads the next page, unless one is on its way or all is shown. After a failure it tries the same page again. */
  next: () => Promise<void>
  retry: () => Promise<void>
  /**
   * Loads the rows around the one with this key again, to show what the user changed on the row's own page; the list
   * keeps its length. If the service no longer lists the row, it is removed.
   */
  renew: (key: unknown) => Promise<void>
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
  { first = 1, size, key, read = readPlain }: Options<Row> & { read?: (answer: never) => ListPage<Row> } = {},
): PagedList<Row> {
  const rows = ref([]) as Ref<Row[]>
  const state = shallowRef<ListState>('loading')
  const latest = useLatest()
  const screen = hasInjectionContext() ? inject(PAGE, undefined) : undefined

  let nextPage = first
  let busy = false
  let filled = 0
  /** the page on which each row came */
  const places = new Map<unknown, number>()
  /** counts how often the list was loaded from its first page */
  let loads = 0

  const ask = (page: number) => readReply(quietly(async () => load(page)))

  async function fetch(page: number) {
    const isLatest = latest()
    busy = true
    state.value = 'loading'
    const [reason, answer] = await ask(page)
    if (!isLatest()) return
    busy = false
    if (reason) {
      nextPage = page
      state.value = needsSignIn(reason) ? 'signedOut' : 'failed'
      return
    }
    const found = read(answer as never)
    const fresh = found.rows ?? []
    if (page === first) {
      loads++
      places.clear()
      rows.value = fresh
    } else rows.value = merge(rows.value, fresh, key)
    if (key) for (const row of fresh) places.set(key(row), page)
    nextPage = page + 1
    if (hasMore(found, fresh.length, page)) {
      state.value = 'more'
      void fill()
    } else state.value = rows.value.length ? 'end' : 'empty'
  }

  function hasMore({ more, total, pages }: ListPage<Row>, count: number, page: number) {
    if (more !== undefined) return more
    // an empty page before the promised total would be followed by empty pages for ever
    if (total !== undefined) return count > 0 && rows.value.length < total
    if (pages !== undefined) return page - first + 1 < pages
    return size ? count >= size : count > 0
  }

  /** Rows that do not reach the end of the screen leave nothing to scroll: the page is at its bottom already. */
  async function fill() {
    await nextTick()
    const box = screen?.scroller
    if (!screen || !box?.clientHeight || filled >= FILL) return
    if (box.scrollHeight - box.scrollTop - box.clientHeight >= BOTTOM) return
    filled++
    raise(screen, 'reachBottom')
  }

  function reload() {
    filled = 0
    return fetch(first)
  }
  function restart() {
    rows.value = []
    return reload()
  }
  async function next() {
    if (!busy && state.value !== 'end' && state.value !== 'empty') await fetch(nextPage)
  }
  async function renew(wanted: unknown) {
    const page = places.get(wanted)
    if (!key || page === undefined) return
    const before = loads
    const [reason, answer] = await ask(page)
    if (reason || loads !== before) return
    const fresh = new Map((read(answer as never).rows ?? []).map(row => [key(row), row]))
    rows.value = rows.value
      .filter(row => key(row) !== wanted || fresh.has(wanted))
      .map(row => fresh.get(key(row)) ?? row)
    if (!rows.value.length && state.value === 'end') state.value = 'empty'
  }

  whenSignedIn(() => state.value === 'signedOut' && reload())
  return { rows, state, reload, restart, next, retry: next, renew }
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
