import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { MallReply, Reply } from '@/utils/appRequest'
import { demand } from '@/utils/askFor'
import type { HosInfo } from '@/utils/services/hospitals'
import { askForPair } from '@/utils/services/endpoint'
import { getHosInfoApi } from '@/utils/services/hospitals'
import { getHospitalCodeApi } from '@/utils/services/mall'
import { sceneFields } from '@/utils/text'
import type { PageQuery } from '@/platform/pages'

/** The hospital that an address or a scanned code names. A code may name the account that handed it out instead. */
export async function findHospital(query: PageQuery): Promise<HosInfo | null> {
  const { account_id } = sceneFields(query)
  let hospitalCode = query.scene || query.hoscode
  if (account_id) {
    const reply = await demand(getHospitalCodeApi<MallReply<{ hospital_code?: string } | null>>({ account_id }))
    hospitalCode = reply.datas?.hospital_code
  }
  if (!hospitalCode) return null
  return (await demand(getHosInfoApi({ hospitalCode, companySource: query.companySource }))).result
}

/** A queue in which the user waits, and how many are before them. */
export interface QueueEntry {
  cure_room_text: string
  count: Id
}
export const getQueueApi = askForPair<Reply & { list?: QueueEntry[] | null }>('local', 'get', $api.getHospitalQuery, {
  hideError: true,
})
