import { type Call, now, time } from '../core'
import { type Address, addresses } from '../data/addresses'
import { cardOrders } from '../data/cards'
import { giftBags } from '../data/giftBags'
import { findSku, isOfClass, type Sku } from '../data/goods'
import { goodsOrders } from '../data/orders'
import { flashOffers, helpRequests, sessionsAt } from '../data/promotions'
import type { User } from '../data/users'
import { findVoucher, stateOf, usableVouchers, type Voucher, vouchersOf } from '../data/vouchers'
import { cartLine, goodsLine, invalidType } from './cart'
import { coversCredit } from './credit'
import { freightFor } from './freight'
import { isMember, isNewcomer, presaleOf, priceOf, refusalOf, sumOf, type Way } from './prices'
import { presaleFields, yuan } from './records'
import { type Store, storeOf, storeOfVoucher, stores, ruleText } from './stores'

/* What an order costs, both for the checkout page and for the order itself. */

/** The goods that a user wants to order, and the way of buying them. */
export interface Wish {
  user: User
  lines: { sku: Sku; count: number }[]
  fromCart: boolean
  way: Way
  /** a card order that entitles to a gift */
  gift: string
  power: number
}

const GIFT = 19
const FLASH = 3

/**
 * "11|1,12|3": lines of the cart or SKUs, with quantities. Lines that have left the cart meanwhile are skipped. An SKU
 * that is named twice becomes one line, since limits hold for the sum.
 */
function readLines({ me, text }: Call, fromCart: boolean) {
  const counts = new Map<Sku, number>()
  for (const part of text('cart_id').split(',')) {
    const [id, count] = part.split('|')
    const sku = findSku(fromCart ? cartLine(me, id)?.sku : id)
    if (sku) counts.set(sku, (counts.get(sku) ?? 0) + Number(count))
  }
  return [...counts].map(([sku, count]) => ({ sku, count }))
}

function runningSlot(sku: Sku) {
  const running = sessionsAt().filter(({ status }) => status === 2)
  return running.find(({ cid }) => flashOffers.some(offer => offer.cid === cid && offer.sku === sku.id))?.cid
}

export function readWish(call: Call): Wish {
  const { me, text, number, refuse } = call
  const fromCart = number('ifcart') === 1
  const lines = readLines(call, fromCart)
  if (!lines.length) throw refuse('请选择要购买的商品')
  const power = number('power_id')
  // only the user's own request for help counts, and only for the goods that it is about
  const request = helpRequests.find(({ id }) => id === power)
  const isOwn = request?.userId === me.userId && request.spu === lines[0]!.sku.spu.id
  const activity = number('activity_type')
  return {
    user: me,
    lines,
    fromCart,
    way: {
      cid: activity === FLASH ? runningSlot(lines[0]!.sku) : undefined,
      group: number('pintuan') === 1,
      help: isOwn && number('power_state') !== 1,
      periods: number('cycle_num') > 1 ? number('cycle_num') : undefined,
    },
    gift: activity === GIFT ? text('consult_order_sn') : '',
    power: isOwn ? power : 0,
  }
}

/** The address with this id, or else the user's default address, or else the first. */
export function addressOf(user: User, id: string): Address | undefined {
  const own = addresses.filter(({ userId }) => userId === user.userId)
  return own.find(({ address_id }) => address_id === id) ?? own.find(({ is_default }) => is_default === '1') ?? own[0]
}

/** Why goods cannot be ordered in this way, apart from the stock. */
export function wishRefusal({ user, lines, way, gift }: Wish) {
  if (gift) {
    const bag = giftBags.find(({ goods_id }) => goods_id === lines[0]!.sku.id)
    if (lines.length > 1 || lines[0]!.count !== 1) return '每张健康卡限领一份礼包'
    if (!bag || !cardOrders.some(order => order.order_sn === gift && order.userId === user.userId))
      return '请先开通健康卡'
    if (goodsOrders.some(order => order.because === gift && order.state)) return '您已领取过礼包'
    return bag.stock > 0 ? undefined : '该礼包已领完'
  }
  return lines
    .filter(({ sku, count }) => ![1, 3].includes(invalidType(sku, count, way)))
    .map(({ sku, count }) => refusalOf(sku, count, user, undefined, way))
    .find(Boolean)
}

/** The service credit of a health card pays a part of prescription food. */
const creditFor = ({ spu }: Sku, user: User) => (isMember(user) && isOfClass(spu, [3023]) ? 0.1 : 0)

function storeQuote(store: Store, wish: Wish, chosen?: readonly number[]) {
  const { user, way, gift } = wish
  const lines = wish.lines
    .filter(({ sku }) => storeOf(sku.spu) === store)
    .map(({ sku, count }) => {
      const total = gift ? 0 : sumOf(sku, count, user, undefined, way)
      return { sku, count, total, credit: Math.round(total * creditFor(sku, user)) }
    })
  const sum = (amounts: number[]) => amounts.reduce((all, amount) => all + amount, 0)
  if (!coversCredit(sum(lines.map(line => line.credit)), user)) for (const line of lines) line.credit = 0
  const goods = sum(lines.map(({ total }) => total))
  const credit = sum(lines.map(line => line.credit))
  const special = Boolean(way.cid || way.group || way.help || gift)
  const reduced = !special && store.reduction && goods >= store.reduction.from ? store.reduction.off : 0
  // group orders have no freight: the app pays only the price of their goods
  const ordinary = sum(lines.map(({ sku, count }) => sku.price * count * (way.periods ?? 1)))
  const freight = gift || way.group ? 0 : freightFor(ordinary)

  const newcomer = lines.some(({ sku }) => priceOf(sku, user, undefined, way).kind === 'newcomer')
  const ownVouchers = vouchersOf(user).filter(
    voucher => stateOf(voucher) === 1 && storeOfVoucher(findVoucher(voucher.kind)!) === store,
  )
  const fitting = usableVouchers(
    user,
    lines.map(({ sku, total }) => ({ spu: sku.spu, amount: total })),
  ).map(({ voucher }) => voucher)
  const usable = special || newcomer ? [] : fitting.filter(voucher => ownVouchers.includes(voucher))
  const voucher = chosen ? usable.find(({ kind }) => chosen.includes(kind)) : usable[0]
  const off = voucher ? findVoucher(voucher.kind)!.price : 0
  const full = goods - reduced - credit + freight
  return { store, lines, goods, credit, reduced, freight, ownVouchers, usable, voucher, off, full, total: full - off }
}
export type StoreQuote = ReturnType<typeof storeQuote>

/** The price in each store, with the chosen kinds of vouchers or else the best ones. */
export const quote = (wish: Wish, chosen?: readonly number[]) =>
  stores.map(store => storeQuote(store, wish, chosen)).filter(({ lines }) => lines.length)

/** Marks the price that the buyer has seen. An order at another price is refused. */
export const stamp = (quotes: StoreQuote[]) => quotes.map(({ store, full }) => `${store.id}-${full}`).join('_')

/** The deposit of a presale, for all pieces. */
export function depositOf({ lines: [line], way }: Wish) {
  const presale = line && !way.group && !way.cid && presaleOf(line.sku.spu)
  return presale ? { ...presale, deposit: presale.deposit * line.count } : undefined
}

/** An order for which friends have helped before has no freight. */
export const isFreightWaived = ({ power }: Wish) => helpRequests.some(({ id, status }) => id === power && status === 2)

/** The plan of a purchase in periods, which begins with its payment. */
export function deliveries(count: number, interval: number, paid = now()) {
  return Array.from({ length: count }, (_, index) => ({
    date_desc: `第${index + 1}期`,
    delivery_date: time(paid)
      .add(1 + index * interval, 'day')
      .format('YYYY-MM-DD'),
    delivery_info: index ? '预计发货' : '付款后次日发货',
  }))
}

const shownVoucher = (voucher: Voucher, store: Store, usable: boolean) => {
  const kind = findVoucher(voucher.kind)!
  return {
    voucher_id: voucher.id,
    voucher_t_id: kind.id,
    voucher_store_id: store.id,
    voucher_price: yuan(kind.price),
    voucher_limit: yuan(kind.limit),
    voucher_title: kind.title,
    date_desc: `有效期至 ${time(voucher.until * 1000).format('YYYY.MM.DD')}`,
    is_usable: usable ? 1 : 0,
  }
}

const creditRow = ({ credit, lines }: StoreQuote) => ({
  title: '服务金额度抵扣',
  discount: yuan(credit),
  extras: lines
    .filter(line => line.credit)
    .map(({ sku, count, total, credit: part }) => ({
      name: `${sku.spu.brand} ${sku.spu.name}`,
      qty: count,
      total: yuan(total),
      discount: yuan(part),
    })),
})

function freightText({ freight }: StoreQuote, { gift, way }: Wish) {
  if (freight) return ''
  if (gift) return '礼包免运费'
  return way.group ? '拼团免运费' : '原价满69元，本单免运费'
}

/** One store of the checkout. */
export function shownStore(part: StoreQuote, wish: Wish) {
  const { store, lines, usable, voucher, reduced, goods } = part
  const { user, way, gift, fromCart } = wish
  const deposit = depositOf(wish)
  return {
    store_id: store.id,
    store_name: store.name,
    store_goods_total: yuan(goods),
    freight_message: freightText(part, wish),
    store_mansong_rule_list: reduced ? { desc: { desc: ruleText(store) }, discount: yuan(reduced) } : [],
    promotions: part.credit ? [creditRow(part)] : [],
    store_voucher_info: voucher ? shownVoucher(voucher, store, true) : [],
    store_voucher_list: Object.fromEntries(
      part.ownVouchers.map(own => [own.id, shownVoucher(own, store, usable.includes(own))]),
    ),
    goods_list: lines.map(({ sku, count }) => {
      const line = goodsLine(sku, count, user, way, fromCart)
      return {
        ...line,
        ...(way.periods && { cycle_price: line.goods_price }),
        ...(gift && { goods_price: '0.00', goods_total: '0.00', state: true, storage_state: true, invalid_type: 0 }),
        ...(deposit && {
          activity_type: 1,
          pre_info: {
            ...presaleFields(sku, user),
            deposit: yuan(deposit.deposit),
            rest: yuan(part.total - deposit.deposit),
          },
        }),
      }
    }),
  }
}

/** Lines that cannot be ordered now, in the form of the checkout's stores. */
export const invalidLines = ({ user, lines, way, fromCart, gift }: Wish) =>
  gift
    ? []
    : lines
        .filter(({ sku, count }) => invalidType(sku, count, way, fromCart))
        .map(({ sku, count }) => goodsLine(sku, count, user, way, fromCart))

export const firstOrder = (user: User) => (isNewcomer(user) ? '1' : '0')
