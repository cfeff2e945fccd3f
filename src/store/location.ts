import { reactive, toRefs } from 'vue'
import { defineStore } from 'pinia'
import { setters } from './setters'
import type { Position } from './types'

/** The place that the user has chosen, and whether the phone can be located. */
export const useLocationStore = /* @__PURE__ */ defineStore('location', () => {
  const state = reactive({
    userLocation: { name: '' } as Position,
    prePath: {} as object,
    /** the last positioning succeeded */
    isPosition: true,
    /** the phone's location service is on */
    isPhoneOpenPosition: true,
  })
  return {
    ...toRefs(state),
    ...setters(state, {
      SET_USER_LOCATION: 'userLocation',
      SET_PRE_PATH: 'prePath',
      SET_IS_POSITION: 'isPosition',
      SET_PHONE_IS_POSITION: 'isPhoneOpenPosition',
    }),
    SET_USER_LOCATION_NAME(name: string) {
      state.userLocation.name = name
    },
  }
})
