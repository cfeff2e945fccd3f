import { connectSession } from '@/utils/appRequest/session'
import { useMallStore } from './mall'
import { requestSession } from './requestSession'
import { connectUserRecords } from './userRecords'
import { useVipStore } from './vip'

/** Gives the request clients and the root store what they need of stores that they must not import. */
export function connectStores() {
  connectSession(requestSession)
  connectUserRecords([
    { load: () => useVipStore().getVipCardInfo(), empty: () => useVipStore().ClEAR_VIP_STATUS() },
    { empty: () => useMallStore().forgetUser() },
  ])
}
