import { now } from '../core/state'
import { cardOrders, isExpired } from '../data/cards'
import { isInMall, ONE_EACH, type Sku, type Spu, stockOf } from '../data/goods'
import { goodsOrders, vrOrders } from '../data/orders'
import {
  bargains,
  creditGoods,
  discounts,
  flashOffer,
  type GroupBuy,
  groupBuyOf,
  groupPrice,
  helpCampaigns,
  helpRequests,
  newcomerPrices,
  periodPrices,
  presales,
  sessionsAt,
} from '../data/promotions'
import type { User } from '../data/users'
import { coversCredit } from './credit'

/*
 * What a user pays for goods, and how many they can buy. Prices that a client sends are ignored.
 */

/** The way of buying; empty for an ordinary order. */
export interface Way {
  /** slot of a flash sale */
  cid?: number
  group?: boolean
  /** with the help of friends */
  help?: boolean
  /** the same goods several times: 3, 6 or 12 periods */
  periods?: number
  /** without any offer, since one that the buyer wanted was refused */
  original?: boolean
}

export interface Price {
  /** fen for one piece, and for each period */
  amount: number
  kind:
    | 'plain'
    | 'member'
    | 'credit'
    | 'newcomer'
    | 'presale'
    | 'discount'
    | 'bargain'
    | 'flash'
    | 'group'
    | 'help'
    | 'periods'
  /** pieces that an order may hold, 0 without a limit */
  limit: number
  /** pieces that get this price; the others cost what they cost without it */
  upTo?: number
}

const seconds = (at: number) => at / 1000

/** Holds a paid health card that has not run out. */
export const isMember = (user?: User) =>
  cardOrders.some(order => order.userId === user?.userId && order.order_state > 0 && !isExpired(order))

/** No order of theirs stands. A signed-out user counts as new. */
export const isNewcomer = (user?: User) =>
  !user ||
  (user.newcomerTag === 1 &&
    !goodsOrders.some(({ userId, state }) => userId === user.userId && state) &&
    !vrOrders.some(({ userId, order_state }) => userId === user.userId && order_state !== '0'))

/** Pieces of a group buy that the user may still order: its limit holds for all their orders together. */
export function leftInGroups({ gid, limit, exactly }: GroupBuy, user?: User) {
  const sent = goodsOrders.filter(({ userId, state, group }) => userId === user?.userId && state && group?.gid === gid)
  const served = vrOrders.filter(
    ({ userId, order_state, group }) => userId === user?.userId && order_state !== '0' && group?.gid === gid,
  )
  const counts = [...sent.map(({ lines }) => lines[0]!.count), ...served.map(({ goods_num }) => Number(goods_num))]
  if (exactly && counts.length) return 0
  return Math.max(0, limit - counts.reduce((sum, count) => sum + count, 0))
}

export const presaleOf = (spu: Spu, at = now()) =>
  presales.find(presale => presale.spu === spu.id && presale.depositUntil > seconds(at))
export const discountOf = (spu: Spu, at = now()) =>
  discounts.find(({ spu: id, from, until }) => id === spu.id && from <= seconds(at) && seconds(at) < until)
export const campaignOf = (spu: Spu, at = now()) =>
  helpCampaigns.find(({ spu: id, from, until }) => id === spu.id && from <= seconds(at) && seconds(at) < until)

/** An offer names the price of the first SKU; the others get the same share off. */
export const scaled = (sku: Sku, price: number) =>
  sku === sku.spu.skus[0] ? price : Math.round((sku.price * price) / sku.spu.skus[0]!.price / 10) * 10

function specialPrice(sku: Sku, user: User | undefined, at: number, way: Way): Price | undefined {
  const { spu } = sku
  if (way.cid) {
    const offer = flashOffer(way.cid, sku.id)
    const running = sessionsAt(at).some(({ cid, status }) => cid === way.cid && status === 2)
    return offer && running ? { amount: offer.price, kind: 'flash', limit: offer.limit } : undefined
  }
  if (way.group) {
    const group = groupBuyOf(spu)
    return group && { amount: groupPrice(sku, group), kind: 'group', limit: group.limit }
  }
  if (way.help) {
    const campaign = campaignOf(spu, at)
    const helped = helpRequests.some(
      request => request.spu === spu.id && request.userId === user?.userId && request.status === 1,
    )
    return campaign && helped ? { amount: scaled(sku, campaign.price), kind: 'help', limit: 1 } : undefined
  }
  if (way.periods) {
    const amount = periodPrices.get(spu.id)?.[way.periods as 3]
    return amount ? { amount: scaled(sku, amount), kind: 'periods', limit: 0 } : undefined
  }
}

/**
 * What a user pays for one piece at a time. If a way of buying is not open to them, because its slot is over or friends
 * are missing, the price is that of an ordinary order.
 */
export function priceOf(sku: Sku, user?: User, at = now(), way: Way = {}): Price {
  const { spu, price, market, member } = sku
  const limit = spu.id === ONE_EACH ? 1 : 0
  if (way.original) return { amount: price, kind: 'plain', limit }
  const special = specialPrice(sku, user, at, way)
  if (special) return special

  const presale = presaleOf(spu, at)
  if (presale) return { amount: scaled(sku, presale.price), kind: 'presale', limit }
  const first = newcomerPrices.get(spu.id)
  if (first && isNewcomer(user)) return { amount: scaled(sku, first), kind: 'newcomer', limit: 1 }
  const discount = discountOf(spu, at)
  if (discount) return { amount: scaled(sku, discount.price), kind: 'discount', limit, upTo: discount.pieces }
  const bargain = bargains.get(spu.id)
  if (bargain) return { amount: scaled(sku, bargain.price), kind: 'bargain', limit: bargain.upTo }
  if (creditGoods.includes(spu.id))
    return { amount: coversCredit(market - price, user) ? price : market, kind: 'credit', limit }
  if (member && isMember(user)) return { amount: member, kind: 'member', limit }
  return { amount: price, kind: 'plain', limit }
}

/** What one piece costs apart from the offers of the mall. Where the credit of a card pays a part, it depends on the user. */
export function ordinaryPrice(sku: Sku, user?: User) {
  const { kind, amount } = priceOf(sku, user)
  return kind === 'credit' ? amount : sku.price
}

/** The price for card holders, as all users see it; 0 while another offer replaces it. */
export const shownMemberPrice = (sku: Sku, user?: User) =>
  ['plain', 'member'].includes(priceOf(sku, user).kind) ? sku.member : 0

/** Pieces that can be bought right now. */
export function leftOf(sku: Sku, { cid }: Way = {}) {
  if (!isInMall(sku.spu)) return 0
  const { left } = stockOf(sku.id)
  return cid ? Math.min(left, flashOffer(cid, sku.id)?.left ?? 0) : left
}

/** Why this many pieces cannot be bought; undefined if they can. */
export function refusalOf(sku: Sku, count: number, user?: User, at = now(), way: Way = {}) {
  if (!isInMall(sku.spu)) return '商品已下架'
  if (!(count > 0 && Number.isInteger(count))) return '请选择购买数量'
  if (leftOf(sku, way) < count) return '库存不足'
  if (way.group) {
    const group = groupBuyOf(sku.spu)
    if (!group) return '拼团活动已结束'
    if (count > leftInGroups(group, user)) return `该商品每人限购${group.limit}件`
  }
  const { limit, kind } = priceOf(sku, user, at, way)
  if (limit && count > limit) return kind === 'newcomer' ? '新人专享商品限购1件' : `该商品每单限购${limit}件`
}

/** What a number of pieces costs in all, in fen. */
export function sumOf(sku: Sku, count: number, user?: User, at = now(), way: Way = {}) {
  const { amount, upTo, kind } = priceOf(sku, user, at, way)
  if (kind === 'credit' && !coversCredit((sku.market - amount) * count, user)) return sku.market * count
  const cheap = upTo ? Math.min(upTo, count) : count
  const rest = isMember(user) && sku.member ? sku.member : sku.price
  return (cheap * amount + (count - cheap) * rest) * (way.periods ?? 1)
}
