import type { LocalPromotion, LocalShopFacts } from '@/store/types'
import { fenText } from '@/utils/money'

/* The promotions of shops nearby, and what they say of them. */

/** 850 is "8.5", as in 8.5折. */
export const rateText = (rate: number | undefined) => String(Number(fenText(rate)))

const DISCOUNT = 2

/** The promotions that say what they give. */
export const knownOffers = (promotion: LocalPromotion[] | null | undefined) =>
  (promotion ?? []).filter(({ type, reach_money, reduce_money, timeDiscount_value }) => {
    if (type === DISCOUNT) return timeDiscount_value != null
    return ![1, 3].includes(type) || (reach_money != null && reduce_money != null)
  })

/** The goods' discount for a limited time, if there is one. */
export const timeDiscountOf = ({ promotion }: { promotion?: LocalPromotion[] | null }) =>
  knownOffers(promotion).find(({ type }) => type === DISCOUNT)

/** The best discount: a rate where there is one, else the lowest fixed price. */
function bestDiscountText(discounts: LocalPromotion[]) {
  if (!discounts.length) return ''
  const lowest = (rows: LocalPromotion[]) => Math.min(...rows.map(row => Number(row.timeDiscount_value)))
  const rates = discounts.filter(({ timeDiscount_type }) => timeDiscount_type === 0)
  return rates.length ? `${rateText(lowest(rates))}折起` : `${fenText(lowest(discounts))}元起`
}

/** What a shop offers, one text for each kind of promotion; empty where it has none of the kind. */
export function offersOf({ promotion }: LocalShopFacts = {}) {
  const rows = (kind: number) => knownOffers(promotion).filter(({ type }) => type === kind)
  return {
    reduction: rows(1)
      .map(row => `满${row.reach_money}减${row.reduce_money}`)
      .join('；'),
    discount: bestDiscountText(rows(DISCOUNT)),
    delivery: rows(3)
      .map(row => `满${row.reach_money}${Number(row.reduce_money) ? `减${row.reduce_money}` : '免运费'}`)
      .join('；'),
  }
}

/** Pickup is no promotion, but the list of shops names it among them under a type of its own. */
const PICKUP = 4

/** The order in which offers are listed. */
const types = [1, 2, 3]

/** A shop's offers by type, pickup last. */
export function sortedOffers({ promotion, is_self_lifting }: LocalShopFacts): LocalPromotion[] {
  const rows = types.flatMap(wanted => knownOffers(promotion).filter(({ type }) => type === wanted))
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
