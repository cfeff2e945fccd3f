import type { Position } from '@/store/types'

/** Where the list begins for who has not said where they are. */
const BEIJING = { name: '北京市', location: { lat: 39.90469, lng: 116.40717 } }

const withCity = (name: string) => (name.indexOf('市') > 0 ? name : `${name}市`)

/**
 * The city whose hospitals are asked for, with a position in that city: distances from anywhere else say nothing. Where
 * the chosen city has none, the service gets no position.
 */
export function searchPlace(chosen: Position, here: Position) {
  const hereCity = here.ad_info?.city
  const { name, location } = chosen.name ? chosen : hereCity ? { name: hereCity, location: here.location } : BEIJING
  const hospitalCity = withCity(name!)
  const { lat, lng } = (hereCity === hospitalCity ? here.location : location) ?? {}
  return { hospitalCity, userLatitude: lat ?? '', userLongitude: lng ?? '' }
}
