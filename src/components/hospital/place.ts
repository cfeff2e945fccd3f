import { computed, shallowRef } from 'vue'
import { openMap } from '@/platform/otherApps'
import { onHandedBack, onLoad } from '@/platform/pageEvents'
import { useCityInfoStore } from '@/store/cityInfo'
import type { Position } from '@/store/types'
import type { Id } from '@/utils/wire'
import type { HosInfo } from '@/utils/services/hospitals'
import { reLocation } from '@/utils/positionarea'
import { push } from '@/utils/router'

/** Hospitals are looked for here as long as the user's position is not known. */
export const BEIJING = { city: '北京市', lat: 39.908763, lng: 116.397456 }

/** Services know cities by their full name. */
export const cityName = (name: string) => (name.indexOf('市') > 0 ? name : `${name}市`)

/** City and place as the services of the hospitals read them; without a position both are Beijing's. */
export function hospitalPlace({ location, ad_info }: Position, city = ad_info?.city) {
  const { lat, lng } = location?.lat && location.lng ? location : BEIJING
  return { hospitalCity: cityName(city || BEIJING.city), userLatitude: lat, userLongitude: lng }
}

/** The same for services that read a position as text. */
export function hospitalPlaceText(position: Position) {
  const { hospitalCity, userLatitude, userLongitude } = hospitalPlace(position)
  return { hospitalCity, userLatitude: String(userLatitude), userLongitude: String(userLongitude) }
}

/** A distance in a reply. Where the user's position is not known, the service has measured it from elsewhere. */
export const distanceFromUser = (km?: Id) => (useCityInfoStore().hasOpenedLocation ? km : undefined)

/** Opens the page of a hospital. */
export const openHospital = ({ hospitalCode, companySource = '' }: Pick<HosInfo, 'hospitalCode' | 'companySource'>) =>
  push({ path: '/app/hospital/hospital-info', query: { hoscode: hospitalCode, companySource } })

/** Shows on a map how to get to a hospital; does nothing where its position is not known. */
export function navigateToHospital({ hospitalLatitude, hospitalLongitude, hospitalName, hospitalAddress }: HosInfo) {
  if (!hospitalLatitude || !hospitalLongitude) return
  const place = { latitude: hospitalLatitude, longitude: hospitalLongitude }
  void openMap({ ...place, name: hospitalName, address: hospitalAddress })
}

/** The city of one list: that of the user, who is located if need be, until they choose another one for this list only. */
export function useListCity() {
  const cities = useCityInfoStore()
  onLoad(() => !cities.hasOpenedLocation && reLocation())
  const picked = shallowRef<Position>({})
  onHandedBack('cityInfoChange', (city?: Position) => (picked.value = city ?? {}))
  return {
    place: computed(() => hospitalPlace(cities.positionCity, picked.value.name || cities.positionCity.ad_info?.city)),
    chooseCity: () => push({ path: '/app/local/area/select-city', query: { isTemporary: 1 } }),
  }
}
