import type { AddressEntry } from '@/components/place/address/addressBook'
import type { LocatedPlace, NearbyPlace } from '@/platform/map'
import type { Position } from '@/store/types'

const MAX_PLACES = 5

/** The places around a point, nearest first, without the one that is chosen already. */
export const placesToChoose = ({ pois = [] }: Pick<LocatedPlace, 'pois'>, chosen?: string) =>
  pois
    .slice(0, MAX_PLACES)
    .filter(({ title }) => title !== chosen)
    .sort((a, b) => a._distance - b._distance)

/** A place as the position that the app works with. */
export const positionAt = (place: NearbyPlace): Position => ({
  ...place,
  fullname: place.title,
  name: place.ad_info.city,
})

export const pointOf = ({ area_txlat, area_txlng }: AddressEntry) => ({
  lat: Number(area_txlat),
  lng: Number(area_txlng),
})

/** An entry of the address book as a position, completed with what the map knows of its point; nothing when that is nothing. */
export function positionOfEntry(entry: AddressEntry, { pois, ad_info, address_component }: LocatedPlace) {
  const place = pois?.[0]
  if (!place) return undefined
  const { city } = address_component
  return {
    ...positionAt(place),
    fullname: entry.address,
    name: city,
    location: pointOf(entry),
    ad_info: { ...ad_info, city: ad_info.city || city },
    isOwnAddress: true,
  } satisfies Position
}
