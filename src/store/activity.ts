import { reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { setters } from './setters'
import type { Id } from '@/utils/wire'

type Music = 'on' | 'off'

export const useActivityStore = /* @__PURE__ */ defineStore('activity', () => {
  const state = reactive({
    /** tasks that the user has been told about */
    noticedTaskIds: [] as Id[],
    petMusicStatus: 'on' as Music,
    reportMusicStatus: 'on' as Music,
  })
  return {
    ...toRefs(state),
    ...setters(state, { setPetMusicStatus: 'petMusicStatus', setReportMusicStatus: 'reportMusicStatus' }),
    updateNoticedTaskIds(id: Id) {
      state.noticedTaskIds.push(id)
    },
  }
})
