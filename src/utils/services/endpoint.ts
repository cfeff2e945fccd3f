import { decoratePromise, type ResultPair } from '@/platform/result'
import { $http, type RequestClient, type RequestOptions } from '@/utils/appRequest'

/** "main" is the client of the main gateway. */
type Client = 'main' | Exclude<keyof typeof $http, keyof RequestClient | 'postRequest'>
type Method = keyof RequestClient

/*
 * Endpoints as functions of their own. A caller names the answer that it reads where the function does not say it:
 * `getShopGoodsListApi<Reply<Goods[]>>({ page_index: 1 })`. Making one has no side effects, so that a page loads only
 * those that it calls.
 */

/** Answers as the client does: with the reply, or by rejecting. */
// @__NO_SIDE_EFFECTS__
export function ask<Known = unknown>(client: Client, method: Method, path: string, defaults?: RequestOptions) {
  return <Answer = Known>(params?: object, options?: RequestOptions): Promise<Answer> =>
    (client === 'main' ? $http : $http[client])[method]<Answer>(path, params, { ...defaults, ...options })
}

/** As `ask`, for endpoints whose calls have no options. */
// @__NO_SIDE_EFFECTS__
export function askPlainly<Known = unknown>(client: Client, method: Method, path: string) {
  const send = ask<Known>(client, method, path)
  return <Answer = Known>(params?: object): Promise<Answer> => send<Answer>(params)
}

/** Answers with a pair and never rejects. */
// @__NO_SIDE_EFFECTS__
export function askForPair<Known = unknown>(client: Client, method: Method, path: string, defaults?: RequestOptions) {
  const send = ask<Known>(client, method, path, defaults)
  return <Answer = Known>(params?: object, options?: RequestOptions): Promise<ResultPair<Answer>> =>
    decoratePromise(send<Answer>(params, options))
}
