import { reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { setters } from './setters'

/** What the user has agreed to, and the community group being looked at. */
export const useAuthStore = /* @__PURE__ */ defineStore('auth', () => {
  const state = reactive({
    hasCameraAuthed: false,
    subscribeAuthed: false,
    communityGroup: {} as object,
  })
  return {
    ...toRefs(state),
    ...setters(state, {
      setCameraAuth: 'hasCameraAuthed',
      setSubscribeAuth: 'subscribeAuthed',
      SET_COMMUNITY_GROUP: 'communityGroup',
    }),
    /** The phone knows no such permission; pages that ask go on at once. */
    async checkSubscribeAuth() {},
  }
})
