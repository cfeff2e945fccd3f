import { parseJson } from '@/platform/json'
import { withinTime } from '@/platform/timeLimit'
import type { Answer, CallSettings, RequestFailure } from './types'

const webPage = /^\s*<(!doctype|html|head|body)\b/i
const absolute = /^([a-z][a-z\d+.-]*:)?\/\//i

/** A call as it leaves the phone. */
export interface Outgoing {
  method: string
  /** the path that the caller asked for; `address` is the whole one */
  url: string
  address: string
  query?: Record<string, unknown>
  headers: Headers
  body?: string
}

interface Incoming {
  status: number
  headers?: Record<string, string>
  body: string
}

async function exchange({ method, address, headers, body }: Outgoing): Promise<Incoming> {
  try {
    return await withinTime(async signal => {
      const answer = await fetch(address, { method: method.toUpperCase(), headers, body, signal })
      return { status: answer.status, headers: Object.fromEntries(answer.headers), body: await answer.text() }
    })
  } catch {
    throw failure('网络连接失败，请检查网络')
  }
}

/** All requests go through this record, so that unit tests can replace the servers. */
export const network = { exchange }

/** Fields as text. Nested values have one form everywhere: goods[12][score]=5, goods[12][pics][0]=… */
function formText(data: object) {
  const fields = new URLSearchParams()
  const add = (name: string, value: unknown) => {
    if (value === undefined || value === null) return
    if (value instanceof Date) fields.append(name, value.toISOString())
    else if (typeof value !== 'object') fields.append(name, String(value))
    else for (const [key, inner] of Object.entries(value)) add(`${name}[${key}]`, inner)
  }
  for (const [name, value] of Object.entries(data)) add(name, value)
  return fields.toString()
}

function addressOf(url: string, baseURL?: string, query?: object) {
  const isWhole = baseURL === undefined || absolute.test(url)
  const address = isWhole ? url : `${baseURL.replace(/\/+$/, '')}/${url.replace(/^\/+/, '')}`
  const fields = query && formText(query)
  return fields ? `${address}${address.includes('?') ? '&' : '?'}${fields}` : address
}

function headersOf(header: CallSettings['header']) {
  const headers = new Headers({ accept: 'application/json, text/plain, */*' })
  for (const [name, value] of Object.entries(header)) {
    // the browser refuses a call whose header holds any other character
    if (value !== undefined) headers.set(name, String(value).replace(/[^\t\x20-\x7e\x80-\xff]/g, ''))
  }
  return headers
}

/** JSON records and lists as such, everything else as the text that came. */
function readBody(text: string): unknown {
  try {
    const body = parseJson(text)
    return typeof body === 'object' && body ? body : text
  } catch {
    return text
  }
}

export interface Sending {
  method: string
  /** address that a relative url continues: the app's own origin when empty, none when missing */
  baseURL?: string
  /** whether a web page is a proper answer; elsewhere it is some server's error page */
  readsPages?: boolean
}

/** Sends a call as its settings stand. Rejects with a `RequestFailure`. */
export async function send({ url, data, header }: CallSettings, { method, baseURL, readsPages }: Sending) {
  const headers = headersOf(header)
  const query = method === 'get' ? data : undefined
  let body: string | undefined
  if (query || !data) headers.delete('content-type')
  else {
    if (!headers.has('content-type')) headers.set('content-type', 'application/json')
    body = headers.get('content-type')!.includes('x-www-form-urlencoded') ? formText(data) : JSON.stringify(data)
  }
  const reply = await network.exchange({ method, url, address: addressOf(url, baseURL, query), query, headers, body })
  const answer: Answer = { data: readBody(reply.body), statusCode: reply.status, header: { ...reply.headers } }
  const isErrorPage = !readsPages && typeof answer.data === 'string' && webPage.test(answer.data)
  if (reply.status < 200 || reply.status >= 300 || isErrorPage) throw failure('服务繁忙，请稍后重试', answer)
  return answer
}

/** What callers learn of a call that failed. It leaves out the sent headers, which hold the user's token. */
function failure(message: string, { statusCode, data }: Partial<Answer> = {}): RequestFailure {
  return { message, statusCode, data, response: { data } }
}

/** The reason of a call that failed, also one that could not even be prepared. */
export const failureOf = (error: unknown) =>
  error instanceof Error ? failure('网络连接失败，请检查网络') : (error as RequestFailure)
