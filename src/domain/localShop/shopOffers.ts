import type { LocalPromotion, LocalShopFacts } from '@/store/types'
import { knownOffers, offersOf } from './offers'

/** Pickup is no promotion, but the list of shops names it among them under a type of its own. */
const PICKUP = 4
const order = [1, 2, 3]

/** A shop's offers by type, pickup last. */
export function sortedOffers({ promotion, is_self_lifting }: LocalShopFacts): LocalPromotion[] {
  const rows = order.flatMap(kind => knownOffers(promotion).filter(({ type }) => type === kind))
  return is_self_lifting ? [...rows, { type: PICKUP }] : rows
}

function offerText(offer: LocalPromotion) {
  if (offer.type === 1) return offersOf({ promotion: [offer] }).reduction
  return { 2: '限时折扣', 3: '满减运费', [PICKUP]: '到店自提' }[offer.type] ?? ''
}

/** What a shop's card says of its offers, or else of its pickup. */
export function offerChips({ promotion, is_self_lifting }: LocalShopFacts) {
  const chips = knownOffers(promotion).map(offer => ({ type: offer.type, text: offerText(offer) }))
  if (!chips.length && is_self_lifting === true) return [{ type: PICKUP, text: '支持自提' }]
  return chips.filter(({ text }) => text)
}
