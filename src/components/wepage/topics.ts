import { parseJson } from '@/platform/json'
import { decoratePromise, type ResultPair } from '@/platform/result'
import { useRootStore } from '@/store/root'
import type { WePage } from '@/store/types'
import { $api } from '@/utils/api'
import { $http, type GatewayReply, type RequestOptions } from '@/utils/appRequest'
import type { Topic } from './types'

export interface WePageContent extends Omit<WePage, 'topic'> {
  id?: number
  /** nothing while none is published */
  topic?: Topic
}

/** Loads a topic by its id or alias: the published one, or the draft if the app was opened to preview drafts. */
export function getTopicInfo(
  name: { id?: number | string; alias?: string },
  options?: RequestOptions,
): Promise<ResultPair<WePageContent>> {
  const draft = useRootStore().wePageMode === 'draft'
  const load = async (): Promise<WePageContent> => {
    const { result } = await $http.post<GatewayReply<WePage | null>>($api.getTopicInfo, { draft, ...name }, options)
    const text = draft ? result?.draft : result?.content
    return { ...result, topic: text ? (parseJson(text) as Topic) : undefined }
  }
  return decoratePromise(load())
}
