import { envConfig } from '@/config/env'
import { showToast as toast } from '@/platform/feedback'
import { failureOf, send } from './send'
import { session } from './session'
import type { Answer, CallSettings, HeaderRecord, RequestClient, RequestFailure, RequestOptions } from './types'

/** The error toast of requests, which stays for three seconds in place of two. */
export const showToast = (text: string) => toast(text, { duration: 3000 })

export interface RequestDefaults {
  /** missing: the client calls absolute addresses */
  baseURL?: string
  header?: HeaderRecord
  /** the service also answers with web pages */
  readsPages?: boolean
}

export interface RequestHooks {
  /** Completes the settings before the call leaves. */
  request?(settings: CallSettings): void | Promise<void>
  /** Turns the answer into the call's result, or rejects. */
  response(answer: Answer, settings: CallSettings): unknown
  /** Tells the user about a failure; the call rejects with it anyway. */
  error?(failure: RequestFailure, settings: CallSettings): void
}

type Tracker = (point: string, fields: Record<string, unknown>) => void
let track: Tracker | undefined
/** Sets the tracker, which receives how long each call took. */
export function trackRequests(tracker: Tracker) {
  track = tracker
}

const ownOrigin = 'http://own.invalid'
function originOf(address: string) {
  try {
    return new URL(address, ownOrigin).origin
  } catch {
    return undefined
  }
}
const { VUE_APP_MAIN_HOST, VUE_APP_LOCAL_HOST, VUE_APP_MALL_HOST } = envConfig
const gateways = ['', VUE_APP_MAIN_HOST, VUE_APP_LOCAL_HOST, VUE_APP_MALL_HOST].map(originOf)

let isQuiet = false

/**
 * Calls that start within `work` show no toast when they fail, unless their options say otherwise: the page shows the
 * failure itself. This covers calls that start at once; a call after an `await` needs `hideError` of its own.
 */
export function quietly<T>(work: () => T): T {
  const before = isQuiet
  isQuiet = true
  try {
    return work()
  } finally {
    isQuiet = before
  }
}

/**
 * Ends a call whose user has left or has signed in anew meanwhile: its answer is not for whoever is here now, and its
 * refusal does not end their session.
 */
function endIfLeft(token: string | null | undefined) {
  if (token && session.user().token !== token) throw { message: '', left: true, response: {} } satisfies RequestFailure
}

/** Makes a client of one back end: its address and fixed headers, and hooks for what is special about it. */
export function createRequest(defaults: RequestDefaults, hooks: RequestHooks): RequestClient {
  async function request(method: string, url: string, data?: object, options?: RequestOptions) {
    const settings: CallSettings = { hideError: isQuiet, ...options, url, header: { ...defaults.header } }
    // hooks change the data, never the caller's record
    if (data) settings.data = (Array.isArray(data) ? data : { ...data }) as Record<string, unknown>
    const start = Date.now()
    const { token } = session.user()
    let answer: Answer
    try {
      // an address from outside may point anywhere: token and ids go to our own gateways only
      if (gateways.includes(originOf(url))) await hooks.request?.(settings)
      else settings.header = { 'content-type': settings.header['content-type'] }
      Object.assign(settings.header, settings.headers)
      answer = await send(settings, { ...defaults, method })
    } catch (error) {
      endIfLeft(token)
      const failure = failureOf(error)
      hooks.error?.(failure, settings)
      throw failure
    }
    track?.('wxdata_perf_monitor', {
      wxdata_perf_monitor_id: url,
      wxdata_perf_monitor_level: 0,
      wxdata_perf_error_code: 0,
      wxdata_perf_error_msg: '',
      wxdata_perf_cost_time: Date.now() - start,
    })
    endIfLeft(token)
    return hooks.response(answer, settings)
  }

  const by = (method: string) => (url: string, data?: object, options?: RequestOptions) =>
    request(method, url, data, options) as Promise<never>
  return { get: by('get'), post: by('post'), put: by('put'), delete: by('delete') }
}
