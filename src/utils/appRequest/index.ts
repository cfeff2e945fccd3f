import { envConfig } from '@/config/env'
import { decoratePromise, type ResultPair } from '@/platform/result'
import { clients, form } from './clients'
import { createRequest } from './createRequest'
import { codeOf } from './outcomes'
import { send } from './send'
import type { GatewayReply, MallReply, RequestClient } from './types'

export { createRequest, quietly, showToast, trackRequests } from './createRequest'
export type * from './types'

const { base, ...others } = Object.fromEntries(
  Object.entries(clients).map(([name, facts]) => [name, createRequest(facts, facts)]),
) as Record<keyof typeof clients, RequestClient>

/** The main gateway's client, with the clients of the other back ends by name. */
export const $http = { ...base, ...others, postRequest }

/** Posts to the main gateway and answers with the result that the reply carries. */
export async function postRequest<T = unknown>(url: string, data?: object): Promise<ResultPair<T>> {
  const [error, body] = await decoratePromise(base.post<GatewayReply<T>>(url, data))
  if (error) return [error, undefined]
  return codeOf(body, 'statusCode') === 200 && body.result ? [undefined, body.result] : [true, undefined]
}

export interface ContentToScreen {
  content: string
  type: number
  file_url: string
}

/** Has a text or a picture screened; it may be shown when the suggestion is "Pass". */
export const validateContentApi = (record: ContentToScreen) =>
  others.edu.post<{ code: number; details?: { suggestion?: string } }>(
    '/edu/external/digitization/main-moderation',
    record,
  )

/** Signs the user in to the mall. The answer is the body as it came; the caller checks it. */
export async function postMallSignIn<T>(url: string, token: string) {
  const { data } = await send(
    { url, header: { ...form, token } },
    { method: 'post', baseURL: envConfig.VUE_APP_MALL_HOST },
  )
  return data as Partial<MallReply<T>>
}
