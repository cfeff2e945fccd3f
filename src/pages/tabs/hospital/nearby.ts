import { hospitalPlaceText } from '@/components/hospital/place'
import type { Position } from '@/store/types'
import type { NearbyQuery } from '@/utils/services/hospitals'

export const nearbyQuery = (position: Position): NearbyQuery => ({
  ...hospitalPlaceText(position),
  current: 1,
  pageSize: 3,
  hospitalName: '',
  tags: [],
  hospitalType: 0,
})

/** Some cities have a zone of their own for their doctors. */
export const hasDoctorZone = ({ ad_info, name, address }: Position) =>
  (ad_info?.city || name || address || '').includes('上海')
