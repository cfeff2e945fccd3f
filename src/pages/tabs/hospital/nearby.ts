import type { Position } from '@/store/types'
import type { NearbyQuery } from '@/utils/services/hospitals'

/** Where somebody looks from whose position is not known. */
const fallback = { lat: '39.908763', lng: '116.397456', city: '北京市' }

export const nearbyQuery = ({ location, ad_info }: Position): NearbyQuery => ({
  current: 1,
  pageSize: 3,
  hospitalName: '',
  tags: [],
  hospitalType: 0,
  userLatitude: String(location?.lat ?? fallback.lat),
  userLongitude: String(location?.lng ?? fallback.lng),
  hospitalCity: ad_info?.city || fallback.city,
})

/** Some cities have a zone of their own for their doctors. */
export const hasDoctorZone = ({ ad_info, name, address }: Position) =>
  (ad_info?.city || name || address || '').includes('上海')
