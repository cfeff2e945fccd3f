import { reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { decoratePromise } from '@/platform/result'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { setters } from './setters'
import type { Id } from '@/utils/wire'

const HISTORY_SIZE = 10

const noCase = () => ({
  pet_id: '',
  third_doctor_code: '',
  third_org_id: null as Id | null,
  third_reg_id: null as Id | null,
})
type HistoryCase = ReturnType<typeof noCase> & { hospital_code?: string }

/** Online consultations. */
export const useOnlineInquiriesStore = /* @__PURE__ */ defineStore('onlineInquiries', () => {
  const state = reactive({
    returnVisitBarShow: true,
    /** the case that a return visit goes back to */
    historyCase: noCase() as HistoryCase,
    /** newest first */
    doctorSearchRecords: [] as string[],
    freeConfig: {} as { is_free?: number },
    selectedHospital: { hospitalCode: '', hospitalName: '' },
  })
  return {
    ...toRefs(state),
    ...setters(state, { setReturnVisitBarShows: 'returnVisitBarShow', setSelectedHospital: 'selectedHospital' }),
    setThirdParams(fields: Partial<HistoryCase>) {
      Object.assign(state.historyCase, fields)
    },
    clearThirdParams() {
      Object.assign(state.historyCase, noCase())
    },
    /** A word that is known already keeps its place. */
    setDoctorSearchRecords(word: string) {
      if (state.doctorSearchRecords.includes(word)) return
      state.doctorSearchRecords = [word, ...state.doctorSearchRecords].slice(0, HISTORY_SIZE)
    },
    clearDoctorSearchRecords() {
      state.doctorSearchRecords = []
    },

    async checkIsFree() {
      const [, reply] = await decoratePromise($http.online.get<Reply<{ is_free?: number } | null>>($api.getCheckFree))
      if (reply?.data) state.freeConfig = reply.data
    },
  }
})
