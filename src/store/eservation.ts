import { reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { setters } from './setters'

/** The appointment being made. */
export const useEservationStore = /* @__PURE__ */ defineStore('eservation', () => {
  const state = reactive({
    eservationInfo: {} as object,
    eservationTime: {} as object,
    eservationHospital: {} as object,
  })
  return {
    ...toRefs(state),
    ...setters(state, {
      SET_ESERVATION_INFO: 'eservationInfo',
      SET_ESERVATIO_TIME: 'eservationTime',
      SET_ESERVATIO_HOSPITAL: 'eservationHospital',
    }),
  }
})
