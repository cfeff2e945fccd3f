import { computed, onScopeDispose, watch } from 'vue'
import { usePage } from '@/platform/pageEvents'
import { readTime } from '@/utils/dates'
import type { Id } from '@/utils/wire'

/** A session of a flash sale. */
export interface SaleSession {
  cid: Id
  /** 1 not started, 2 in progress, 3 ended */
  status: Id
  /** its state in the service's words */
  status_text: string
  /** "10:00" */
  begin_point: string
  begin_date: string
}

export const COMING = 1
export const RUNNING = 2

/** The index of the first session that runs or is to come, or else of the last session. */
export function firstToShow(sessions: SaleSession[]) {
  const open = sessions.findIndex(({ status }) => [COMING, RUNNING].includes(Number(status)))
  return open < 0 ? Math.max(0, sessions.length - 1) : open
}

/** In ms. Phones that wait for the same session ask within this time, not all at once. */
const SPREAD = 5000
/** In ms. The phone's clock may be ahead of the service's, or the service too busy at that moment. */
const NEXT_TRY = 10_000
/** In ms. A second late, the service considers the moment passed as well. */
const LATE = 1000
/** In ms. A timer for more than 24 days would end at once. */
const LONGEST = 24 * 24 * 3600_000

/**
 * Loads a sale anew when its next session begins, and then ever less often until the service says that it has begun.
 * `sessions` answers with nothing while they are loading. A covered page asks nothing: it has to load when it shows.
 */
export function whenSessionBegins(sessions: () => SaleSession[] | undefined, load: () => unknown) {
  const page = usePage()
  const delay = Math.random() * SPREAD
  const next = computed(() => {
    const begins = (sessions() ?? [])
      .filter(({ status, begin_date }) => Number(status) === COMING && begin_date)
      .map(({ begin_date }) => readTime(begin_date))
    if (!begins.length) return undefined
    const begin = Math.min(...begins)
    const now = Date.now()
    return begin + delay > now ? begin + delay : now + Math.max(NEXT_TRY, now - begin)
  })

  let timer: ReturnType<typeof setTimeout> | undefined
  const stop = () => clearTimeout(timer)
  watch(
    next,
    time => {
      stop()
      const wait = (time ?? Infinity) - Date.now() + LATE
      if (wait < LONGEST) timer = setTimeout(() => page.phase === 'covered' || load(), wait)
    },
    { immediate: true },
  )
  onScopeDispose(stop)
}
