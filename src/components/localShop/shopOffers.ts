import type { LocalPromotion, LocalShopFacts } from '@/store/types'
import { offersOf } from './offers'

/** Pickup is no promotion, but is listed with them under a type of its own. */
const PICKUP = 4
const order = [1, 2, 3, PICKUP]

/** A shop's offers by type, pickup last. */
export function sortedOffers({ promotion, is_self_lifting }: LocalShopFacts): LocalPromotion[] {
  const rows = order.flatMap(kind => (promotion ?? []).filter(({ type }) => type === kind && kind !== PICKUP))
  return is_self_lifting ? [...rows, { type: PICKUP }] : rows
}

export function offerText(offer: LocalPromotion) {
  if (offer.type === 1) return offersOf({ promotion: [offer] }).reduction
  return { 2: '限时折扣', 3: '满减运费', [PICKUP]: '到店自提' }[offer.type] ?? ''
}
