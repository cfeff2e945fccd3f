import type { Id } from '@/utils/wire'

/**
 * A goods item as the feeds deliver it. Each back end has its own names for the same thing; the first one that an item
 * has counts.
 */
export interface GoodsItem {
  short_name?: string
  name?: string
  goods_name?: string
  pic?: string
  goods_image_url?: string
  goods_image?: string
  selling_point?: string
  goods_jingle?: string
  gc_id_1?: Id
  gc_id_2?: Id
  gc_id_3?: Id
  channel_last_category_name?: string
  cate_name?: string
  goods_salenum?: Id
  sales_volume?: Id
  sku_id?: Id
  goods_id?: Id
  /** fen */
  market_price?: Id
  /** yuan */
  goods_price?: Id
  goods_promotion_type?: Id
  /** fen */
  goods_promotion_price?: Id
  /** fen, of recommendations and search results */
  pre_sale_price?: Id
  new_people_price?: Id
  /** yuan, of insurance goods and of those that are bought against the service credit of a health card */
  goods_marketprice?: Id
  /** 2: they are bought against that credit */
  vip_state?: Id
  /** what the mall's own lists say of offers; prices are yuan */
  activity_type?: Id
  pre_info?: { book_price?: Id } | [] | null
  newcomer_info?: { price?: Id } | [] | null
  promotion_type?: Id
  promotion_price?: Id
  member_price_1?: Id
  member_price?: Id
  /** above 0: the member price is what members pay */
  is_member_price?: Id
  goods_type?: Id
  is_virtual?: Id
  /** 1 shown in its local shop, 2 mall goods, 3 a care tip, 4 local goods with a page of their own; else mall goods */
  data_type?: Id
  finance_code?: Id
  product_id?: Id
  channel_category_id?: Id
  pet_tips_id?: Id
  /** label over the picture, such as "预售"; set by pages */
  mark?: string
  /** label of the price, such as "新人价"; set by pages */
  priceName?: string
}

/** "2.5万人购买" */
export function soldText(count: Id = 0): string {
  const sold = Number(count) || 0
  const [shown, unit] = sold >= 10000 ? [sold / 10000, '万'] : [sold, '']
  return `${Math.round(shown * 10) / 10}${unit}人购买`
}

/** Goods that the mall itself guarantees are marked as genuine. */
const isGenuine = ({ goods_type = '', is_virtual = '' }: GoodsItem) =>
  `${goods_type}|${is_virtual}` === '0|0' || ['1', '3'].includes(String(goods_type))

/** What lists show of an item beside its price. */
export const shownFacts = (item: GoodsItem) => ({
  id: item.sku_id || item.goods_id || '',
  name: item.short_name || item.name || item.goods_name || '',
  picture: item.pic || item.goods_image_url || item.goods_image || '',
  note: item.selling_point || item.goods_jingle || '',
  sold: soldText(item.goods_salenum || item.sales_volume),
  isGenuine: isGenuine(item),
})

/** The page that a tap on an item opens, with the click that is reported for it. */
export function goodsRoute(item: GoodsItem, shop: Id = ''): { url: string; click?: string } {
  const { sku_id = '', goods_id = '', product_id = '', channel_category_id = '' } = item
  switch (Number(item.data_type)) {
    case 1: {
      const query = `finance_code=${shop}&product_id=${product_id}&category_id=${channel_category_id}`
      return { url: `/app/local/shops/index?${query}` }
    }
    case 2:
      return { url: `/app/mall/page/goodsDetail?goods_id=${sku_id}`, click: '小程序首页-点击商品-商城商品详情' }
    case 3:
      return { url: `/app/pet/pet-tips-detail?id=${item.pet_tips_id ?? ''}` }
    case 4: {
      const query = `id=${product_id}&skuId=${sku_id}&finance_code=${item.finance_code ?? ''}`
      return { url: `/app/local/shops/goods-details?${query}`, click: '小程序首页-点击商品-到家商品详情' }
    }
    default:
      return { url: `/app/mall/page/goodsDetail?goods_id=${sku_id || goods_id}` }
  }
}
