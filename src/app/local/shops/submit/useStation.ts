import { type Ref, shallowRef, watch } from 'vue'
import { useLatest } from '@/hooks/guards'
import { useBus } from '@/platform/bus'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import type { Receiver } from './order'
import type { Station } from './types'

/** The station of an order: the nearest one to the receiver, until the buyer chooses another. */
export function useStation(finance_code: string, hasStations: Ref<boolean>, receiver: Ref<Receiver | undefined>) {
  const station = shallowRef<Station>()
  useBus('selectedStation', (chosen: Station) => (station.value = chosen))
  /** The service has said which station is the nearest, or that there is none. */
  const isStationKnown = shallowRef(false)

  const latest = useLatest()
  watch([hasStations, () => receiver.value?.latitude, () => receiver.value?.longitude], async ([wanted, lat, lng]) => {
    const isLatest = latest()
    station.value = undefined
    isStationKnown.value = false
    if (!wanted || !lat) return
    const reply = await askQuietly(
      $http.local.get<Reply<Station | null>>($api.getNearestStationApi, { finance_code, lat, lng }),
    )
    if (!isLatest()) return
    isStationKnown.value = Boolean(reply)
    station.value ??= reply?.data ?? undefined
  })
  return { station, isStationKnown }
}
