import type { MallAddress } from '@/store/types'
import { getStorageSync } from '@/platform/storage'

/** The leader takes the goods for all, or every member gets their own. */
export const COLLECTS = 1
export const SENDS_EACH = 0

interface ChatProfile {
  nickName?: string
  avatarUrl?: string
}

type Address = Partial<MallAddress>

/** An address that a rider can find and call at. */
export const isComplete = ({ mob_phone, area_txlat, area_txlng }: Address) =>
  Boolean(mob_phone && Number(area_txlat) && Number(area_txlng))

interface Opening {
  takeType: number
  finance_code?: string | number
  dis_member_id: number
  address: Address
}

/** What the service is told of a new group; the address only where the leader takes the goods for all. */
export function openingOf({ takeType, finance_code, dis_member_id, address }: Opening) {
  const { nickName: nick_name, avatarUrl: avatar_url } = getStorageSync<ChatProfile>('wx_userinfo') ?? {}
  const { area_info = '', address: door = '', mob_phone, true_name, area_txlat, area_txlng } = address
  return {
    final_take_type: takeType,
    store_finance_code: finance_code,
    dis_member_id,
    ...(avatar_url && { nick_name, avatar_url }),
    ...(takeType === COLLECTS && {
      receiver_address: `${area_info}${door}`,
      receiver_mobile: mob_phone,
      receiver_name: true_name,
      lat: area_txlat,
      lng: area_txlng,
    }),
  }
}
