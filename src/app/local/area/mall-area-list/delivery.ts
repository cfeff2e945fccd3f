import { type AddressEntry, hasPosition } from '@/components/place/address/addressBook'

const coordinate = (value: unknown) => (Number(value) || 0).toFixed(6)

/** How the delivery service names the place of an entry: longitude and latitude. */
export const placeKey = ({ area_txlng, area_txlat }: AddressEntry) =>
  `${coordinate(area_txlng)},${coordinate(area_txlat)}`

const NOWHERE = '0.000000,0.000000'

export type DeliverableEntry = AddressEntry & { available: unknown }
export interface DeliveryLists {
  within: DeliverableEntry[]
  outside: DeliverableEntry[]
}

/** The address book in two parts. An entry without a place on the map, or that the service left out, is in neither. */
export function splitByDelivery(book: AddressEntry[], answers: Record<string, unknown>): DeliveryLists {
  const checked = book
    .filter(({ isdeal }) => String(isdeal) === '1')
    .filter(entry => placeKey(entry) !== NOWHERE && Object.hasOwn(answers, placeKey(entry)))
    .map(entry => ({ ...entry, available: answers[placeKey(entry)] }))
  const isWithin = (entry: DeliverableEntry) => Boolean(entry.available) && hasPosition(entry)
  return { within: checked.filter(isWithin), outside: checked.filter(entry => !isWithin(entry)) }
}
