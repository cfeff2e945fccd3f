import {
  type NavigationCallbacks,
  navigateBack,
  navigateTo,
  type Page,
  type PageQuery,
  redirectTo,
  reLaunch as relaunch,
  switchTab,
} from '@/platform/pages'
import { tabs } from '@/config/tabs'

type QueryValue = string | number | boolean | null | undefined | object

export interface RouteOptions {
  path: string
  query?: Record<string, QueryValue | QueryValue[]>
  /** values for the page that must not appear in its address */
  carry?: Record<string, unknown>
  isTab?: boolean
  reLaunch?: boolean
}
/** An address text, from the root or relative to the current page's folder, or a record. */
export type RouteArgument = string | RouteOptions

export interface Route {
  page: string
  params: Record<string, never>
  query: PageQuery
  hash: ''
  fullPath: string
  name: string
}

function queryText(value: QueryValue) {
  if (typeof value === 'number') return Number.isFinite(value) ? String(value) : ''
  return typeof value === 'string' || typeof value === 'boolean' ? String(value) : ''
}

/** The values of a query record as texts; an empty list leaves no value. */
function queryTexts(query: RouteOptions['query'] = {}): [name: string, value: string][] {
  return Object.entries(query).flatMap(([name, value]) =>
    Array.isArray(value)
      ? value.map((item): [string, string] => [name, queryText(item)])
      : [[name, queryText(value)] as [string, string]],
  )
}

/** The address text of a route. Values stand in it as they are: a caller encodes what needs encoding. */
export function parseUrl(route: RouteArgument): string {
  if (typeof route === 'string') return route
  const text = queryTexts(route.query)
    .map(([name, value]) => `${name}=${value}`)
    .join('&')
  return text ? `${route.path}?${text}` : route.path
}

/** Whether an address leads to a tab page; its values may name one without leading there. */
export const isTabbarUrl = (url: string) => tabs.some(({ path }) => url.split('?')[0]!.includes(path))

function destination(route: RouteArgument, callbacks: NavigationCallbacks) {
  if (typeof route === 'string') return { url: route, ...callbacks }
  const query: PageQuery = {}
  // a page gets the values of a list as one text, with commas between them
  for (const [name, value] of queryTexts(route.query))
    query[name] = Object.hasOwn(query, name) ? `${query[name]},${value}` : value
  return { url: route.path, query, carry: route.carry, ...callbacks }
}

type Callback = NavigationCallbacks['complete']

/**
 * Opens a page: a tab page by switching to its tab, any other on top of the current one. Refusals reach `fail` only.
 */
export function push(route: RouteArgument, complete?: Callback, fail?: Callback, success?: Callback) {
  const to = destination(route, { complete, fail, success })
  const record = typeof route === 'string' ? undefined : route
  if (record?.isTab || isTabbarUrl(parseUrl(route))) switchTab(to)
  else if (record?.reLaunch) relaunch(to)
  else navigateTo(to)
}

/** Opens a page in place of the current one. */
export function replace(route: RouteArgument, complete?: Callback, fail?: Callback, success?: Callback) {
  redirectTo(destination(route, { complete, fail, success }))
}

/** Goes back this many pages; −1 counts as one. */
export const back = (delta = 1) => navigateBack(delta)

export function parseRoute({ route, query }: Pick<Page, 'route' | 'query'>): Route {
  const page = `/${route}`
  return {
    page,
    params: {},
    query,
    hash: '',
    fullPath: parseUrl({ path: page, query }),
    name: route.replace(/[/-](\w)/g, (_, letter: string) => letter.toUpperCase()),
  }
}
