import { reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { needsSignIn } from '@/utils/accepted'
import { rememberUser } from '@/utils/appRequest/session'
import { getVipCardInfoApi, getVipOrderListApi } from '@/utils/services/vip'
import { useRootStore } from './root'
import { setters } from './setters'
import type { VipCard, VipOrder } from './types'
import type { Id } from '@/utils/wire'

interface CardQuery {
  /** kind of the card */
  id?: Id
  order_sn?: string
  /** looks first which cards the user holds */
  isCheckOrder?: boolean
}

const noCard = () => ({ isVip: false, vipOrderList: [] as VipOrder[], vipCardInfo: {} as VipCard })

/** The paid health card. */
export const useVipStore = /* @__PURE__ */ defineStore('vip', () => {
  const state = reactive(noCard())
  /** Only the answer to the latest request counts: the user may have chosen another card meanwhile. */
  let lastRequest = 0

  /** The card to show: the one shown before, or the first one when a card was bought or ended since. */
  function chooseCard(orders: VipOrder[]) {
    const changed = state.vipOrderList.length && state.vipOrderList.length !== orders.length
    return changed ? orders[0] : orders.find(({ order_sn }) => order_sn === state.vipCardInfo.order_sn)
  }

  return {
    ...toRefs(state),
    ...setters(state, { SET_VIP: 'isVip', SET_VIP_CARD_INFO: 'vipCardInfo', SET_VIP_ORDER_LIST: 'vipOrderList' }),
    ClEAR_VIP_STATUS() {
      Object.assign(state, noCard())
    },

    /** Answers with the service's reply, or with nothing when it failed. */
    async getVipCardInfo({ id = 1, order_sn = '', isCheckOrder = false }: CardQuery = {}) {
      const isSameUser = rememberUser()
      const request = ++lastRequest
      let isForgotten = false

      if (isCheckOrder && useRootStore().isLogin) {
        const query = { state: 10, source: -1, expiry: 1, pageSize: 1000 }
        const [refusal, orders] = await getVipOrderListApi(query, { hideError: true })
        if (!isSameUser()) return
        isForgotten = needsSignIn(refusal)
        if (orders?.data?.length) {
          const card = chooseCard(orders.data)
          if (card) {
            id = card.t_id
            order_sn = card.order_sn
          }
          state.vipOrderList = orders.data
        }
      }

      const [, reply] = await getVipCardInfoApi({ id, order_sn }, { hideError: true })
      if (!reply?.data || !isSameUser() || request !== lastRequest) return
      // the user holds the card that was asked for: only a service that no longer knows them says that there is none
      if (order_sn && !reply.data.vip_card_state) return
      if (isForgotten) {
        // the session has ended, and the service speaks as to a visitor: whether the user has a card is unknown
        if (state.vipCardInfo.vip_card_state) return
        reply.data.vip_card_state = undefined
      } else reply.data.vip_card_state ??= 0
      if (order_sn) reply.data.order_sn = order_sn
      state.vipCardInfo = reply.data
      state.isVip = Boolean(reply.data.vip_card_state)
      return reply
    },
  }
})
