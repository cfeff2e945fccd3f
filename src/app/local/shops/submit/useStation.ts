import { computed, type Ref, shallowRef, watch } from 'vue'
import { useLatest } from '@/hooks/guards'
import { onHandedBack } from '@/platform/pageEvents'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import type { Id } from '@/utils/wire'
import type { Receiver } from './order'
import type { Station } from './types'
import { coordinate } from './useReceiver'

/** The station of an order: the nearest one to the receiver, until the buyer chooses another. */
export function useStation(finance_code: string, hasStations: Ref<boolean>, receiver: Ref<Receiver | undefined>) {
  const place = computed(() => receiver.value && `${receiver.value.latitude},${receiver.value.longitude}`)
  /** the buyer's choice, which holds for this place only */
  const chosenStation = shallowRef<{ station: Station; place?: string }>()
  onHandedBack('selectedStation', ({ station, lat, lng }: { station: Station; lat: Id; lng: Id }) => {
    chosenStation.value = { station, place: `${coordinate(lat)},${coordinate(lng)}` }
  })

  const nearest = shallowRef<Station>()
  const station = computed(() => {
    const chosen = chosenStation.value
    return chosen && chosen.place === place.value ? chosen.station : nearest.value
  })
  /** The service has said which station is the nearest, or that there is none. */
  const isStationKnown = shallowRef(false)

  const latest = useLatest()
  watch([hasStations, place], async ([wanted]) => {
    const isLatest = latest()
    nearest.value = undefined
    isStationKnown.value = false
    const { latitude: lat, longitude: lng } = receiver.value ?? {}
    if (!wanted || !lat) return
    const reply = await askQuietly(
      $http.local.get<Reply<Station | null>>(
        $api.getNearestStationApi,
        { finance_code, lat, lng },
        { hideError: true },
      ),
    )
    if (!isLatest()) return
    isStationKnown.value = Boolean(reply)
    nearest.value = reply?.data ?? undefined
  })
  return { station, chosenStation, isStationKnown }
}
