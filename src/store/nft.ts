import { reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { loginApi } from '@/utils/services/nft'
import { setters } from './setters'

/** Digital collectibles. */
export const useNftStore = /* @__PURE__ */ defineStore('nft', () => {
  /** where the collectibles' sign-in leads; back when empty */
  const state = reactive({ loginReplaceUrl: '' })
  return {
    ...toRefs(state),
    ...setters(state, { SET_LOGIN_REPLACE_URL: 'loginReplaceUrl' }),
    async login(params: object) {
      await loginApi(params)
    },
  }
})
