import { newId, remove, table } from '../core/state'
import { findSku, isInMall, ONE_EACH, type Sku, specText } from '../data/goods'
import { bundles } from '../data/promotions'
import { LIN, type User } from '../data/users'
import { giftsWith, parts } from './goodsPage'
import { leftOf, presaleOf, priceOf, refusalOf, sumOf, type Way } from './prices'
import { mallGoods, yuan } from './records'
import { ruleText, storeOf, stores } from './stores'

/** A line of a user's cart in the mall. */
export interface CartLine {
  id: number
  userId: string
  sku: number
  count: number
  checked: boolean
}

/** Goods of two stores, and one line for each state that goods in a cart can be in. */
const lines = table<CartLine>('cartLines', () =>
  [
    { sku: 200201, count: 1, checked: true },
    { sku: 211001, count: 2, checked: true },
    { sku: 242901, count: 4 },
    { sku: 211201, count: 1 },
    { sku: 212301, count: 1 },
    { sku: 200301, count: 1 },
    { sku: 230401, count: 1 },
    { sku: 232101, count: 1 },
  ].map((line, index) => ({ id: 11 + index, userId: LIN, checked: false, ...line })),
)

export const cartOf = (user: User) => lines.filter(({ userId }) => userId === user.userId)
export const cartLine = (user: User, id: unknown) => cartOf(user).find(line => line.id === Number(id))
export const takeOut = (user: User, fits: (line: CartLine) => boolean) =>
  remove(lines, line => line.userId === user.userId && fits(line))

/** 1 too few are left, 2 not sold in this way, 3 no longer sold, 4 a presale, which is bought on its own */
export function invalidType(sku: Sku, count: number, way: Way = {}, fromCart = false) {
  if (!isInMall(sku.spu)) return 3
  if (sku.spu.service) return 2
  if (fromCart && presaleOf(sku.spu)) return 4
  return leftOf(sku, way) < count ? 1 : 0
}

/** Pieces of an SKU as carts and checkouts show them. */
export function goodsLine(sku: Sku, count: number, user: User, way: Way = {}, fromCart = false) {
  const { spu } = sku
  const { amount, kind, limit, upTo } = priceOf(sku, user, undefined, way)
  const invalid = invalidType(sku, count, way, fromCart)
  const promoted = kind === 'discount' || kind === 'bargain'
  return {
    ...mallGoods(sku, user),
    store_id: storeOf(spu).id,
    goods_name: `${spu.brand} ${spu.name}`,
    goods_spec: specText(sku),
    goods_price: yuan(amount),
    goods_num: count,
    goods_total: yuan(sumOf(sku, count, user, undefined, way)),
    goods_storage: leftOf(sku, way),
    storage_state: leftOf(sku, way) >= count,
    state: invalid < 2,
    invalid_type: invalid,
    is_member_price: kind === 'member' ? 1 : 0,
    ifpromotion: promoted,
    promotion_info: promoted
      ? {
          promotion_type: kind === 'bargain' ? '3' : '2',
          promotion_price: yuan(amount),
          goods_price: yuan(sku.price),
          max_limit: String(upTo ?? 0),
          upper_limit: String(limit),
        }
      : undefined,
    goods_limit: spu.id === ONE_EACH ? '1' : '0',
    gift_list: giftsWith(spu),
    group_goods_list: bundles.has(spu.id) ? parts(spu) : [],
  }
}

export function shownCart(user: User) {
  const own = cartOf(user)
  const shown = own.map(line => {
    const goods = goodsLine(findSku(line.sku)!, line.count, user, {}, true)
    // goods that are only short of pieces stay valid: the buyer takes fewer, or waits
    const invalid_type = goods.invalid_type === 1 ? 0 : goods.invalid_type
    return { ...goods, invalid_type, cart_id: line.id, cart_state: line.checked ? '1' : '0' }
  })
  const counted = shown.filter(line => line.cart_state === '1' && line.goods_storage > 0 && !line.invalid_type)
  return {
    cart_count: cartCount(user),
    cart_list: stores
      .map(store => ({
        store_id: store.id,
        store_name: store.name,
        mansong: store.reduction ? [{ desc: ruleText(store) }] : [],
        goods: shown.filter(({ store_id }) => store_id === store.id),
      }))
      .filter(({ goods }) => goods.length),
    sum: yuan(Math.round(counted.reduce((sum, { goods_total }) => sum + Number(goods_total) * 100, 0))),
  }
}
export const cartCount = (user: User) => cartOf(user).reduce((sum, { count }) => sum + count, 0)

const refusal = (sku: Sku, count: number, user: User) =>
  sku.spu.service || mallGoods(sku, user).activity_type ? '该商品请直接购买' : refusalOf(sku, count, user)

const lineOf = (user: User, sku: Sku) => cartOf(user).find(line => line.sku === sku.id)

/** Why so many more pieces cannot go into the cart; undefined if they can. */
export const cartRefusal = (user: User, sku: Sku, count: number) =>
  refusal(sku, count + (lineOf(user, sku)?.count ?? 0), user)

/** Puts goods into the cart that it does not refuse. */
export function putIn(user: User, sku: Sku, count: number) {
  const known = lineOf(user, sku)
  if (known) Object.assign(known, { count: known.count + count, checked: true })
  else lines.push({ id: newId(), userId: user.userId, sku: sku.id, count, checked: true })
}

/** Changes the quantity or the SKU of a line; returns the reason if that is not possible. */
export function changeLine(user: User, line: CartLine, sku: Sku, count: number) {
  const twin = cartOf(user).find(other => other !== line && other.sku === sku.id)
  const together = count + (twin?.count ?? 0)
  const refused = refusal(sku, together, user)
  if (refused) return refused
  if (twin) takeOut(user, other => other === twin)
  Object.assign(line, { sku: sku.id, count: together })
}
