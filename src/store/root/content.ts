import { markRaw, reactive, toRefs } from 'vue'
import { parseJson } from '@/platform/json'
import { $api } from '@/utils/api'
import { $http, type GatewayReply } from '@/utils/appRequest'
import { queryGlobalConfigApi } from '@/utils/services/charity'
import { setters } from '../setters'
import type { CharityConfig, UploadPolicy, WePage, WePageMode } from '../types'

/** What the server supplies to several pages, kept for this run. */
export function contentState() {
  const state = reactive({
    /** published micro pages or their drafts */
    wePageMode: 'content' as WePageMode,
    /** the latest micro page by alias */
    wePageCache: {} as Record<string, WePage>,
    ossInfo: {} as UploadPolicy,
    charityActivity: {} as CharityConfig,
  })

  function SAVE_WEPAGE_CACHE({ key, content }: { key: string; content: WePage }) {
    // pages are large and never changed, so their content need not be reactive
    state.wePageCache[key] = markRaw({ ...content })
  }

  return {
    ...toRefs(state),
    ...setters(state, { SET_WE_PASGE_MODE: 'wePageMode', SET_CHARITY_ACTIVITY: 'charityActivity' }),
    SAVE_WEPAGE_CACHE,

    async setWePageMode(mode: WePageMode) {
      state.wePageMode = mode
    },

    /** Loads the micro page of an alias. Rejects when it cannot be loaded or parsed. */
    async getWePageContent(alias: string) {
      const draft = state.wePageMode === 'draft'
      const { result } = await $http.post<GatewayReply<WePage>>(
        $api.getTopicInfo,
        { draft, alias },
        { hideError: true },
      )
      result.topic = parseJson((draft ? result.draft : result.content) ?? '') as typeof result.topic
      const cached = state.wePageCache[alias]
      if (!cached || cached.updateTime !== result.updateTime) SAVE_WEPAGE_CACHE({ key: alias, content: result })
      return result
    },

    /** The policy for uploads to the object storage, asked for again once it has expired. */
    async getOSSInfo() {
      const { expire } = state.ossInfo
      // Day.js is not part of the app's start
      const { readTime } = await import('@/utils/dates')
      if (expire && Date.now() < readTime(expire)) return state.ossInfo
      const { result } = await $http.post<GatewayReply<UploadPolicy>>($api.getOSS)
      state.ossInfo = result
      return result
    },

    async setQueryGlobalConfig() {
      if (state.charityActivity.g_first_access_charity_coin) return
      const [, reply] = await queryGlobalConfigApi()
      if (reply?.data) state.charityActivity = reply.data
    },
  }
}
