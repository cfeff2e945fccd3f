import type { HospitalResult } from '@/store/types'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from './endpoint'

/** Searches goods, services and hospitals at once. */
export const searchAll = askForPair<
  Reply<{
    ProductDetail?: object[] | null
    StoreDetail?: HospitalResult[] | null
  } | null>
>('local', 'get', $api.searchAll)
