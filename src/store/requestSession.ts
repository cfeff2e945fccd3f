import type { RequestSession } from '@/utils/appRequest/session'
import { endSession } from '@/utils/login'
import { useCityInfoStore } from './cityInfo'
import { useLocationStore } from './location'
import { useMallStore } from './mall'
import { useRootStore } from './root'

/** What the request clients read of the store. */
export const requestSession: RequestSession = {
  user: () => useRootStore().userinfo,
  systemName: () => useRootStore().systemName,
  clickId: () => useRootStore().click_id,
  scrmToken: () => useRootStore().scrmToken,
  userLocation: () => useLocationStore().userLocation,
  positionCity: () => useCityInfoStore().positionCity,
  mallKey: () => useMallStore().user.key,
  initUserState: () => useRootStore().initUserState(),
  initMallUser: () => useMallStore().initMallUser(),
  ended: endSession,
}
