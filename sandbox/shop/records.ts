import { time, timeText } from '../core/state'
import { classOf, classPath } from '../data/categories'
import { bundles, helpRequests } from '../data/promotions'
import { fullName, isInMall, pictureOf, type Sku, soldOf, type Spu, stockOf } from '../data/goods'
import { type User, users } from '../data/users'
import {
  campaignOf,
  discountOf,
  isMember,
  ordinaryPrice,
  presaleOf,
  type Price,
  priceOf,
  scaled,
  shownMemberPrice,
} from './prices'

/* The same goods as the services write them: the mall in yuan texts, the product service in whole fen. */

export const yuan = (fen: number) => (fen / 100).toFixed(2)

/** Redeemed in a hospital. The gifts of a health card are sold like services, but come by post. */
export const isRedeemed = ({ service, classId }: Spu) => service && classId !== 1193

const clock = (seconds: number) => timeText(time(seconds * 1000))

const classFields = ({ classId }: Spu) => {
  const [gc_id_1, gc_id_2, gc_id_3] = classPath(classId)
  return { gc_id: gc_id_3, gc_id_1, gc_id_2, gc_id_3, cate_name: classOf(classId)!.name }
}

/** The price and the deposit of a presale, and when which part is due. */
export function presaleFields(sku: Sku, user?: User) {
  const presale = presaleOf(sku.spu)
  if (!presale) return []
  return {
    book_price: yuan(priceOf(sku, user).amount),
    market_price: yuan(sku.price),
    deposit: yuan(presale.deposit),
    deposit_end_date: clock(presale.depositUntil),
    deposit_end_date_int: presale.depositUntil,
    rest_begin_date: clock(presale.restFrom),
    rest_end_date: clock(presale.restUntil),
  }
}

/** A help-to-buy campaign and how far the user has come in it. */
export function helpFields(sku: Sku, user?: User, id = 0) {
  const campaign = campaignOf(sku.spu)
  if (!campaign) return undefined
  const request = id
    ? helpRequests.find(known => known.id === id && known.spu === sku.spu.id)
    : helpRequests.find(known => known.userId === user?.userId && known.spu === sku.spu.id && known.status < 2)
  const helped = request?.friends.length ?? 0
  const price = yuan(scaled(sku, campaign.price))
  return {
    power_id: request?.id ?? '',
    power_status: request?.status ?? 0,
    power_end_time: request?.until ?? 0,
    ma_status: '1',
    ma_share_status: '1',
    ma_share_title: `帮我助力一下，${sku.spu.name}只要${price}元`,
    ma_share_img: pictureOf(sku),
    ma_product_price: price,
    ma_product_sku: sku.id,
    ma_start_date: campaign.from,
    ma_end_date: campaign.until,
    help_num: helped,
    need_help_num: Math.max(0, campaign.friends - helped),
    last_man_img: request?.friends.at(-1)?.portrait ?? '',
    order_nums: campaign.orders,
    is_help: request?.friends.some(({ userId }) => userId === user?.userId) ? 1 : 0,
    // the mall's own number of the user
    power_member_id: request?.userId.slice(1) ?? '',
    power_member_img: users.find(({ userId }) => userId === request?.userId)?.userAvatar ?? '',
  }
}

const promotionTexts: Partial<Record<Price['kind'], string>> = {
  discount: 'xianshi',
  bargain: 'spike',
  member: 'member',
}
const activityTypes: Partial<Record<Price['kind'], number>> = { presale: 1, newcomer: 2 }

/** An SKU as the mall's lists and goods pages have it. */
export function mallGoods(sku: Sku, user?: User) {
  const { spu } = sku
  const paid = priceOf(sku, user)
  const member = shownMemberPrice(sku, user)
  const discount = paid.kind === 'discount' ? discountOf(spu) : undefined
  // whoever has used up the credit of their cards sees ordinary goods at the list price
  const isUsedUp = paid.kind === 'credit' && isMember(user) && paid.amount === sku.market
  const takesCredit = paid.kind === 'credit' && !isUsedUp
  const promotion = promotionTexts[paid.kind] ?? ''
  return {
    goods_id: String(sku.id),
    goods_commonid: String(spu.id),
    goods_name: fullName(sku),
    goods_jingle: spu.jingle,
    goods_image_url: pictureOf(sku),
    goods_price: yuan(isUsedUp ? sku.market : sku.price),
    goods_marketprice: yuan(sku.market),
    goods_salenum: soldOf(spu),
    goods_storage: stockOf(sku.id).left,
    goods_state: isInMall(spu) ? '1' : '0',
    is_virtual: isRedeemed(spu) ? '1' : '0',
    goods_type: bundles.has(spu.id) ? 1 : 0,
    ...classFields(spu),

    member_price: yuan(member),
    is_member_price: (member || takesCredit) && isMember(user) ? 1 : 0,
    is_vip_discount: member ? 1 : 0,
    vip_state: takesCredit ? 2 : 0,
    promotion_type: promotion,
    promotion_price: promotion ? yuan(paid.amount) : '',
    xianshi_flag: discount ? 1 : 0,
    xianshi_price: discount ? yuan(paid.amount) : '',
    xianshi_starttime: discount?.from ?? 0,
    xianshi_endtime: discount?.until ?? 0,
    max_limit: discount?.pieces ?? 0,
    activity_type: activityTypes[paid.kind] ?? 0,
    pre_info: presaleFields(sku, user),
    newcomer_info:
      paid.kind === 'newcomer' ? { price: yuan(paid.amount), end_timestamp: time().add(7, 'day').unix() } : {},
    help_goods_info: helpFields(sku, user),
  }
}

/** The product service's kinds of promotions that its lists show. */
const promotionTypes: Partial<Record<Price['kind'], number>> = { presale: 11, discount: 2, bargain: 2 }

/** Goods of the mall among recommendations and search results. */
export function feedGoods(sku: Sku, user?: User) {
  const { spu } = sku
  const paid = priceOf(sku, user)
  const member = shownMemberPrice(sku, user)
  const goods_promotion_type = promotionTypes[paid.kind] ?? 0
  return {
    data_type: 2,
    sku_id: sku.id,
    product_id: spu.id,
    name: fullName(sku),
    short_name: `${spu.brand} ${spu.name}`,
    selling_point: spu.jingle,
    pic: pictureOf(sku),
    market_price: ordinaryPrice(sku, user),
    goods_promotion_type,
    goods_promotion_price: goods_promotion_type ? paid.amount : 0,
    pre_sale_price: paid.kind === 'presale' ? paid.amount : 0,
    new_people_price: paid.kind === 'newcomer' ? paid.amount : 0,
    member_price_1: member,
    is_member_price: member && isMember(user) ? 1 : 0,
    goods_salenum: soldOf(spu),
    goods_type: bundles.has(spu.id) ? 1 : 0,
    is_virtual: isRedeemed(spu) ? 1 : 0,
    ...classFields(spu),
  }
}
