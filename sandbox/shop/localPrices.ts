import { findSku, type Sku } from '../data/goods'
import { kilometres } from '../data/hospitals'
import type { Point } from '../data/places'
import { time } from '../core/state'
import { deliveryRules, FREE_DELIVERY, reductions, type Shop, timeDiscountOf } from '../data/shops'
import type { User } from '../data/users'
import { isMember } from './prices'
import { feedGoods } from './records'

/* What a cart of a local shop costs. The cart bar, the checkout and the order all ask here. Amounts in fen. */

export interface LocalLine {
  sku: Sku
  count: number
  /** for one piece, without and with the time discount */
  price: number
  discountPrice: number
  /** pieces that get the discount */
  discounted: number
}

export interface LocalSum {
  lines: LocalLine[]
  /** the goods after everything that is taken off */
  goods: number
  reduction?: { reach: number; off: number }
  weight: number
  /** the delivery fee before and after reductions */
  fullFee: number
  fee: number
}

/** Rates round up to whole fen. */
export const discountedPrice = (sku: Sku) => {
  const discount = timeDiscountOf(sku.spu)
  if (!discount) return sku.price
  return discount.price ?? Math.ceil((sku.price * discount.percent!) / 100)
}

/** What members pay: the member price or the time discount, whichever is less; 0 for goods without a member price. */
export const memberPrice = (sku: Sku) => sku.member && Math.min(sku.member, discountedPrice(sku))

/** Goods of a shop nearby among recommendations and search results. No offer of the mall holds there. */
export function shopFeedGoods(sku: Sku, user?: User) {
  const member = sku.member > 0 && isMember(user)
  return {
    ...feedGoods(sku, user),
    market_price: member ? sku.price : discountedPrice(sku),
    goods_promotion_type: 0,
    goods_promotion_price: 0,
    pre_sale_price: 0,
    new_people_price: 0,
    member_price_1: memberPrice(sku),
    is_member_price: member ? 1 : 0,
  }
}

function lineOf(sku: Sku, count: number, user?: User): LocalLine {
  const price = (isMember(user) && sku.member) || sku.price
  const discountPrice = Math.min(price, discountedPrice(sku))
  const discount = discountPrice < price ? timeDiscountOf(sku.spu) : undefined
  const discounted = discount ? Math.min(count, discount.perOrder || count, discount.stock ? discount.left : count) : 0
  return { sku, count, price, discountPrice, discounted }
}

function wayFee(shop: Shop, weight: number, to?: Point) {
  const hour = time().hour()
  const late = deliveryRules.late.find(({ from, until }) => from <= hour && hour < until)
  const far = to ? kilometres(shop.hospital.location, to) : 0
  const distance = deliveryRules.distance.filter(({ begin }) => far > begin).at(-1)?.fee ?? 0
  const heavy = deliveryRules.weight.reduce((sum, { begin, end, step, fee }) => {
    const over = Math.min(weight / 1000, end) - begin
    return over > 0 ? sum + Math.ceil(over / step) * fee : sum
  }, 0)
  return Math.max(shop.fee, late && shop.fee ? late.fee : 0) + distance + heavy
}

export function localSum(shop: Shop, wanted: { sku: unknown; count: number }[], user?: User, to?: Point): LocalSum {
  const lines = wanted.flatMap(({ sku, count }) => {
    const known = findSku(sku)
    return known && count > 0 ? [lineOf(known, Math.floor(count), user)] : []
  })
  const add = (value: (line: LocalLine) => number) => lines.reduce((sum, line) => sum + value(line), 0)
  const paid = add(
    ({ price, count, discountPrice, discounted }) => price * (count - discounted) + discountPrice * discounted,
  )
  // thresholds of reductions hold for the list prices, as the app explains them
  const listed = add(({ sku, count }) => sku.price * count)
  const reduction = reductions.filter(({ reach }) => listed >= reach).at(-1)
  const goods = paid - (reduction?.off ?? 0)
  const weight = add(({ sku, count }) => sku.weight * count)
  const fullFee = lines.length ? wayFee(shop, weight, to) : 0
  return { lines, goods, reduction, weight, fullFee, fee: listed >= FREE_DELIVERY ? 0 : fullFee }
}
