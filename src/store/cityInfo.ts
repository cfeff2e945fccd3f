import { computed, reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { decoratePromise } from '@/platform/result'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { useRootStore } from './root'
import { setters } from './setters'
import type { LocalShopEntry, Position } from './types'

/** The city that the user chose and the place where the phone is. */
export const useCityInfoStore = /* @__PURE__ */ defineStore('cityInfo', () => {
  const state = reactive({
    cityInfo: {} as Position,
    positionCity: {} as Position,
    /** the user refused to tell the position */
    isRefuse: false,
  })
  let lastRequest = 0
  /** where the user was when a shop was last looked for with success */
  let askedAt = ''

  return {
    ...toRefs(state),
    ...setters(state, {
      SET_CITY_INFO: 'cityInfo',
      SET_POSITION_CITY: 'positionCity',
      SET_IS_REFUSE: 'isRefuse',
    }),
    hasOpenedLocation: computed(() => {
      const { lat, lng } = state.positionCity.location ?? {}
      return Boolean(lat && lng)
    }),

    /**
     * Finds the local-delivery shop next to the user. Answers with it, with an empty text when there is none, and with
     * nothing when the service did not say.
     */
    async getNearbyFinanceCode(): Promise<LocalShopEntry | '' | undefined> {
      const request = ++lastRequest
      const { lat = 0, lng = 0 } = state.positionCity.location ?? {}
      const lon_lat = `${lng},${lat}`
      const query = { channel_id: 1, page_index: 1, page_size: 10, lon_lat, keywords: '' }
      const [, reply] = await decoratePromise(
        $http.local.get<Reply<LocalShopEntry[] | null>>($api.getShopSearch, query, { hideError: true }),
      )
      const isAnswered = Number(reply?.code) === 200
      const shop = isAnswered ? (reply?.data?.[0] ?? '') : undefined
      // the position may have changed meanwhile, and a newer request asked about it
      if (request !== lastRequest) return shop
      // without an answer, the shop of this place stays; that of a former one does not deliver here
      if (isAnswered || askedAt !== lon_lat)
        useRootStore().SET_CURRENT_FINANCE_CODE(String((shop && shop.finance_code) || ''))
      if (isAnswered) askedAt = lon_lat
      return shop
    },
  }
})
