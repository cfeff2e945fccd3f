import { BEIJING, cityName } from '@/components/hospital/place'
import type { Position } from '@/store/types'

/**
 * The city whose hospitals are listed, and the position from which their distance is measured: that of the user where
 * they are in this city, else that of the city, or none.
 */
export function searchPlace(chosen: Position, here: Position) {
  const hereCity = here.ad_info?.city
  const name = chosen.name || hereCity
  if (!name) return { hospitalCity: BEIJING.city, userLatitude: BEIJING.lat, userLongitude: BEIJING.lng }
  const hospitalCity = cityName(name)
  const { lat, lng } = (hereCity && cityName(hereCity) === hospitalCity ? here.location : chosen.location) ?? {}
  return { hospitalCity, userLatitude: lat ?? '', userLongitude: lng ?? '' }
}
