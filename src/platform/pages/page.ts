import { type Component, markRaw, shallowReactive, type VNode } from 'vue'
import type { RouteRecord } from '../../config/routes'
import type { HandedBack } from './handBack'

/** Query values of a page: exactly the texts that the caller wrote. */
export type PageQuery = Record<string, string | undefined>

export type PageEvent =
  | 'load'
  | 'show'
  | 'ready'
  | 'hide'
  | 'unload'
  | 'scroll'
  | 'reachBottom'
  | 'pullDownRefresh'
  | 'share'
  | 'shareTimeline'
export type PageListener = (payload?: unknown) => unknown

/** One open page. Covered pages stay alive: their state, position, timers and listeners go on. */
export interface Page {
  readonly id: number
  /** its route without a leading slash */
  readonly route: string
  readonly query: PageQuery
  /** what the opening page handed over in memory; lost after a reload */
  carry: Record<string, unknown>
  /** empty until the page table is there */
  record: RouteRecord
  /** its index in the tab bar, for a tab page */
  readonly tab: number | undefined
  title: string
  component: Component | undefined
  phase: 'loading' | 'shown' | 'covered' | 'failed'
  /** its load event has been raised */
  loaded: boolean
  /** waits for the page's refresh to end */
  refreshing: boolean
  scrollLocked: boolean
  /** a tap on it goes on once the page above closes */
  isAwaited: boolean
  /** the user waits for something that this page has begun (see `useWaiting`) */
  waiting: { text: string; mask: boolean } | undefined
  scroller: HTMLElement | undefined
  /** the page's component as it stands */
  view: VNode | undefined
  readonly listeners: Map<PageEvent, Set<PageListener>>
  /** by name, what takes a value that a page above hands back */
  readonly takers: Map<string, Set<(value: never) => unknown>>
  /** handed back before anything was there to take it */
  handedBack: HandedBack | undefined
}

let lastId = 0

export const titleOf = ({ title }: RouteRecord) => title?.trim() ?? ''

export function newPage(from: Pick<Page, 'route' | 'query' | 'carry' | 'record' | 'tab'>): Page {
  return shallowReactive({
    ...from,
    id: ++lastId,
    title: titleOf(from.record),
    component: undefined,
    phase: 'loading' as const,
    loaded: false,
    refreshing: false,
    scrollLocked: false,
    isAwaited: false,
    waiting: undefined,
    scroller: undefined,
    view: undefined,
    listeners: markRaw(new Map()),
    takers: markRaw(new Map()),
    handedBack: undefined,
  })
}

/** Calls one listener; an error in it stops neither the other listeners nor the page. */
export function callListener(page: Page, event: PageEvent, listener: PageListener, payload?: unknown) {
  try {
    return listener(payload)
  } catch (error) {
    console.error(`"${event}" of ${page.route} failed`, error)
    return undefined
  }
}

export function raise(page: Page, event: PageEvent, payload?: unknown): unknown[] {
  return [...(page.listeners.get(event) ?? [])].map(listener => callListener(page, event, listener, payload))
}
