import { reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { getNoticeState } from '@/utils/services/member'
import { useRootStore } from './root'
import type { NoticeStates } from './types'

const states: NoticeStates = { all: 2, integral: 2, user_level: 2, voucher: 2, queuing: 2, register: 2 }

/** Which notifications the user has subscribed to: 1 on, 2 off. */
export const useNoticeStore = /* @__PURE__ */ defineStore('notice', () => {
  const state = reactive({ ...states })

  function setNoticeState(given: Partial<NoticeStates>) {
    for (const name of Object.keys(states) as (keyof NoticeStates)[]) state[name] = given[name] ?? state[name]
  }
  return {
    ...toRefs(state),
    setNoticeState,
    async getNoticeState() {
      // only signed-in users have subscriptions
      if (!useRootStore().isLogin) return
      const [, reply] = await getNoticeState()
      if (reply) setNoticeState(reply)
    },
  }
})
