/** Options of a single call. */
export interface RequestOptions {
  /** false: the call goes out without the user's token and ids */
  auth?: boolean
  contentType?: string
  /** the base client shows the message of a refusal */
  showErrorToast?: boolean
  /** no toast when the call fails: the caller tells the user */
  hideError?: boolean
  /** the mall client shows no toast for a refusal */
  catch?: boolean
  /** bearer token for a call without a signed-in user */
  Authorization?: string
  channel_id?: number | string
  client_info?: string
  /** without a signed-in user, present the company's code instead of a token */
  structcompanycode?: boolean
  /** further headers */
  headers?: HeaderRecord
}

export type HeaderRecord = Record<string, string | number | undefined>

/** A call before it leaves; a client's request hook completes it. */
export interface CallSettings extends RequestOptions {
  url: string
  /** query of a get, body of any other call */
  data?: Record<string, unknown>
  header: HeaderRecord
}

export interface Answer {
  /** a record or list when the body is JSON, else its text */
  data: unknown
  statusCode: number
  header: Record<string, unknown>
}

/** Why a call failed: no answer, a failing HTTP status or an unreadable body. Holds no sent headers. */
export interface RequestFailure {
  message: string
  statusCode?: number
  data?: unknown
  response: { data?: unknown }
  /** the user who made the call has signed out or signed in anew meanwhile: nobody is told about it */
  left?: boolean
}

type Call = <T = unknown>(url: string, data?: object, options?: RequestOptions) => Promise<T>
export type RequestClient = Record<'get' | 'post' | 'put' | 'delete', Call>

/** Answer of the main gateway. */
export interface GatewayReply<T = unknown> {
  success: boolean
  code: number
  statusCode: number
  message: string
  result: T
}

/** Answer of the micro-service gateway and the online diagnosis. */
export interface Reply<T = unknown> {
  code: number
  message: string
  data: T
  details?: unknown
  total?: number
}

/** Answer of the mall web shop. */
export interface MallReply<T = unknown> {
  code: number
  datas: T
  login?: string
  hasmore?: boolean
  page_total?: number
}
