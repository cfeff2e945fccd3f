import axios, { AxiosError } from 'axios'
import type { Answer, CallSettings, RequestFailure } from './types'

const webPage = /^\s*<(!doctype|html|head|body)\b/i

/** JSON records and lists as such, everything else as the text that came. */
function readBody(text: unknown) {
  if (typeof text !== 'string') return text
  try {
    const body: unknown = JSON.parse(text)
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

/** Sends a call as its settings stand. */
export async function send({ url, data, header }: CallSettings, { method, baseURL, readsPages }: Sending) {
  const response = await axios.request<unknown>({
    method,
    url,
    baseURL: baseURL === '' ? '/' : baseURL,
    headers: header,
    [method === 'get' ? 'params' : 'data']: data,
    timeout: 60000,
    transformResponse: readBody,
    // nested values have one form everywhere: goods[12][score]=5, goods[12][pics][0]=…
    paramsSerializer: { indexes: true },
    formSerializer: { indexes: true },
  })
  if (!readsPages && typeof response.data === 'string' && webPage.test(response.data))
    throw new AxiosError('a web page in place of data', 'ERR_BAD_RESPONSE', undefined, undefined, response)
  const answer: Answer = { data: response.data, statusCode: response.status, header: { ...response.headers } }
  return answer
}

/** What callers learn of a call that did not succeed; the sent headers stay out of it. */
export function failureOf(error: unknown): RequestFailure {
  const { response, code } = error as AxiosError
  const data = response?.data
  const message = response
    ? '服务繁忙，请稍后重试'
    : code === 'ECONNABORTED'
      ? '请求超时，请稍后重试'
      : '网络连接失败，请检查网络'
  return { message, statusCode: response?.status, data, response: { data } }
}
