import { BEIJING, cityName } from '@/components/hospital/place'
import type { Position } from '@/store/types'

/**
 * The city whose hospitals are asked for, with a position in that city: distances from anywhere else say nothing. Where
 * the chosen city has none, the service gets no position.
 */
export function searchPlace(chosen: Position, here: Position) {
  const hereCity = here.ad_info?.city
  const name = chosen.name || hereCity
  if (!name) return { hospitalCity: BEIJING.city, userLatitude: BEIJING.lat, userLongitude: BEIJING.lng }
  const hospitalCity = cityName(name)
  const { lat, lng } = (hereCity && cityName(hereCity) === hospitalCity ? here.location : chosen.location) ?? {}
  return { hospitalCity, userLatitude: lat ?? '', userLongitude: lng ?? '' }
}
