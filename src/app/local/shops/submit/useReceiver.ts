import { computed, shallowRef } from 'vue'
import { checkOrderArea, isPlaced, isSameReceiver } from '@/components/place/address/addressBook'
import type { PageQuery } from '@/platform/pages'
import { useMallStore } from '@/store/mall'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { decoded } from '@/utils/text'
import type { Receiver } from './order'

/** The community group in which the order is made. Amounts are fen. */
interface Group {
  final_take_type: number
  receiver_address: string
  receiver_name: string
  receiver_mobile: string
  lat: number
  lng: number
  pay_amount: number
  min_amount: number
  expected_desc?: string
  /** 1: the user leads it */
  is_grouper?: number
  /** the user's own */
  orders?: unknown[]
}
const LEADER_COLLECTS = 1

/** A coordinate as the services take it. */
export const coordinate = (value: unknown) => Number(Number(value).toFixed(6)) || 0

/**
 * Who gets the order, and where: as the prescription says (`isPlaceGiven`), the leader of the group, or the buyer at the
 * address that they have chosen.
 */
export function useReceiver(query: PageQuery, isPlaceGiven: boolean) {
  const mall = useMallStore()
  const group = shallowRef<Group>()
  const isCollected = computed(() => group.value?.final_take_type === LEADER_COLLECTS)

  async function loadGroup() {
    const wanted = { id: query.groupId }
    const reply = await askQuietly(
      $http.local.get<Reply<Group | null>>($api.getMallGroupDetail, wanted, { hideError: true }),
    )
    group.value = reply?.data ?? undefined
  }

  const address = computed(() => (isPlaced(mall.orderArea ?? {}) ? mall.orderArea : undefined))
  const receiver = computed((): Receiver | undefined => {
    if (isPlaceGiven) {
      const [longitude, latitude] = (query.lng_lat ?? '').split(',')
      return {
        latitude: Number(latitude) || 0,
        longitude: Number(longitude) || 0,
        receiver_address: decoded(query.address),
        receiver_name: decoded(query.receiver),
        receiver_phone: query.phone_number ?? '',
      }
    }
    if (isCollected.value) {
      const { lat, lng, receiver_address, receiver_name, receiver_mobile: receiver_phone } = group.value!
      return { latitude: coordinate(lat), longitude: coordinate(lng), receiver_address, receiver_name, receiver_phone }
    }
    if (!address.value) return undefined
    const { area_txlat, area_txlng, fullname = '', true_name = '', mob_phone = '', area_info } = address.value
    return {
      latitude: coordinate(area_txlat),
      longitude: coordinate(area_txlng),
      receiver_address: fullname,
      receiver_name: true_name,
      receiver_phone: mob_phone,
      area: area_info,
    }
  })

  /** Whether the address still is what the buyer sees: it may have been corrected or deleted on another phone. */
  async function isAddressCurrent() {
    const shown = address.value
    if (!isPlaceGiven) await checkOrderArea()
    return isSameReceiver(shown, address.value)
  }

  return { group, loadGroup, isCollected, address, receiver, isAddressCurrent }
}
