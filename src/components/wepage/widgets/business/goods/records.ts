import { isPresale } from '@/domain/goods/activities'
import { offerOf } from '@/domain/goods/listedPrices'
import { takesCredit } from '@/domain/goods/memberPrice'
import type { Id } from '@/utils/wire'
import { fen2yuan, fenText } from '@/utils/money'

/* Goods as the lists of a micro page show them, whichever service they come from. */

/** A help-to-buy offer; times in Unix seconds. */
export interface HelpOffer {
  /** the user's own request for help */
  power_id?: Id
  /** 1: enough friends have helped */
  power_status?: Id | null
  /** "1": the offer is on */
  ma_status?: string
  ma_start_date?: Id
  ma_end_date?: Id
  /** until when friends may help */
  power_end_time?: Id
  need_help_num?: Id
  /** yuan */
  ma_product_price?: Id
}

/** Amounts are in yuan. */
export interface GoodsRecord {
  goods_id: Id
  title?: string
  image?: string
  price?: Id
  member_price?: Id
  /** the member price is what members pay */
  is_member_price?: Id | boolean
  market_price?: Id
  book_price?: Id
  /** 1 presale, 2 price for new users */
  activity_type?: Id
  newcomer_info?: { price?: Id } | null
  goods_salenum?: Id
  help_goods_info?: HelpOffer | null
  /** how many have joined the group purchase, and what it saves */
  partUserCount?: Id
  reduceMount?: Id
  /** price and session of a flash sale */
  discount_price?: string
  cid?: Id
}

/** What the mall knows of a presale. */
interface PreInfo {
  book_price?: Id
  market_price?: Id
}
export interface MallGoods extends Pick<
  GoodsRecord,
  'member_price' | 'is_member_price' | 'activity_type' | 'newcomer_info' | 'goods_salenum' | 'help_goods_info'
> {
  goods_id: Id
  goods_name?: string
  goods_image_url?: string
  goods_price?: Id
  /** where a health card pays a part: the price without one */
  goods_marketprice?: Id
  vip_state?: Id
  pre_info?: PreInfo | null
  /** a discount for a limited time or for few pieces */
  promotion_type?: Id
  promotion_price?: Id
}

export interface GroupGoods {
  skuId: Id
  name?: string
  pic?: string
  /** fen, as all amounts of the product service */
  marketPrice?: Id
  groupBuyPrice?: Id
  reduceMount?: Id
  partUserCount?: Id
}
export interface PeriodGoods {
  sku_id: Id
  product_name?: string
  product_img?: string
  SinglePrice?: Id
  ThreePrice?: Id
  SixPrice?: Id
  TwelvePrice?: Id
}
export interface DepositGoods {
  skuId: Id
  name?: string
  pic?: string
  marketPrice?: Id
  bookBuyPrice?: Id
}
export interface SeckillProduct {
  cid?: Id
  sku_id: Id
  product_name?: string
  product_img?: string
  original_price?: Id
  seckill_price?: Id
}

/** Goods that an operator picked by hand keep their kind of sale; in tags and categories only presales show theirs. */
export function fromMall(goods: MallGoods, picked = false): GoodsRecord {
  const presale = isPresale(goods)
  const isCovered = takesCredit(goods)
  const offer = offerOf(goods)?.price
  return {
    goods_id: goods.goods_id,
    title: goods.goods_name,
    image: goods.goods_image_url,
    price: offer ?? (isCovered ? goods.goods_marketprice : goods.goods_price),
    goods_salenum: goods.goods_salenum || 0,
    help_goods_info: goods.help_goods_info,
    activity_type: picked ? goods.activity_type : Number(presale),
    book_price: (presale && goods.pre_info?.book_price) || '0.00',
    // members buy at an offer like everybody else
    member_price: offer ? undefined : isCovered ? goods.goods_price : goods.member_price,
    newcomer_info: goods.newcomer_info,
    is_member_price: goods.is_member_price,
  }
}

export const fromPresale = ({ pre_info, ...goods }: MallGoods): GoodsRecord => ({
  goods_id: goods.goods_id,
  title: goods.goods_name,
  image: goods.goods_image_url,
  market_price: pre_info?.market_price || goods.goods_price,
  book_price: pre_info?.book_price || goods.goods_price,
})

export const fromGroup = (goods: GroupGoods): GoodsRecord => ({
  goods_id: goods.skuId,
  title: goods.name,
  image: goods.pic,
  price: fen2yuan(goods.marketPrice),
  member_price: fen2yuan(goods.groupBuyPrice),
  reduceMount: fen2yuan(goods.reduceMount),
  partUserCount: goods.partUserCount || 0,
})

export function fromPeriod(goods: PeriodGoods): GoodsRecord {
  const prices = [goods.ThreePrice, goods.SixPrice, goods.TwelvePrice].map(Number).filter(price => price > 0)
  return {
    goods_id: goods.sku_id,
    title: goods.product_name,
    image: goods.product_img,
    price: fen2yuan(goods.SinglePrice),
    member_price: prices.length ? fen2yuan(Math.min(...prices)) : 0,
  }
}

export const fromDeposit = (goods: DepositGoods): GoodsRecord => ({
  goods_id: goods.skuId,
  title: goods.name,
  image: goods.pic,
  market_price: fenText(goods.marketPrice),
  book_price: fenText(goods.bookBuyPrice),
})

export const fromSeckill = (goods: SeckillProduct): GoodsRecord => ({
  goods_id: goods.sku_id,
  cid: goods.cid,
  title: goods.product_name,
  image: goods.product_img,
  price: fenText(goods.original_price),
  discount_price: fenText(goods.seckill_price),
})

/** The goods in the order of the ids. Ids without goods leave no gap, and goods without an id are left out. */
export function inOrder<Goods extends { goods_id: Id }>(ids: Id[], goods: Goods[]) {
  const found = new Map(goods.map(item => [String(item.goods_id), item]))
  return ids.flatMap(id => found.get(String(id)) ?? [])
}
