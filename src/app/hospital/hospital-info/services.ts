import type { Id } from '@/store/types'
import { $api } from '@/utils/api'
import type { MallReply, Reply } from '@/utils/appRequest'
import { demand } from '@/utils/askFor'
import type { HosInfo } from '@/utils/hospital'
import { askForPair } from '@/utils/services/endpoint'
import { getHosInfoApi } from '@/utils/services/hospitals'
import { getHospitalCodeApi } from '@/utils/services/mall'
import { sceneFields } from '@/utils/text'
import type { PageQuery } from '@/platform/pages'

/** The hospital that an address or a scanned code names. A code may name the account that handed it out instead. */
export async function findHospital(query: PageQuery): Promise<HosInfo | null> {
  const { account_id } = sceneFields(query)
  const hospitalCode = account_id
    ? (await demand(getHospitalCodeApi<MallReply<{ hospital_code?: string } | null>>({ account_id }))).datas
        ?.hospital_code
    : query.scene || query.hoscode
  if (!hospitalCode) return null
  return (await demand(getHosInfoApi({ hospitalCode, companySource: query.companySource }))).result
}

/** Where the user waits, and how many before them. */
export interface QueueEntry {
  cure_room_text: string
  count: Id
}
export const getQueueApi = askForPair<Reply & { list?: QueueEntry[] | null }>('local', 'get', $api.getHospitalQuery, {
  silent: true,
  hideError: true,
})
