import type { Id } from '@/utils/wire'
import { computed } from 'vue'
import { showToast } from '@/platform/feedback'
import { currentPage } from '@/platform/pages'
import { decoratePromise } from '@/platform/result'
import { useMallStore, useRootStore, useVipStore } from '@/store'
import { checkLogin } from '@/utils/login'
import { fenText, yuanText } from '@/utils/money'
import { getSr, report } from '@/utils/report'
import { push } from '@/utils/router'
import { oneAtATime } from './guards'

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
  /** yuan, of insurance goods and of those that are bought against the service credit of a health card */
  goods_marketprice?: Id
  /** 2: they are bought against that credit */
  vip_state?: Id
  /** what the mall's own lists say of offers; prices are yuan */
  activity_type?: Id
  pre_info?: { book_price?: Id } | []
  newcomer_info?: { price?: Id } | []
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

export interface GoodsCardProps {
  item: GoodsItem
  /** "recommend" for the recommendations under a goods' details */
  from?: string
  isShowSale?: boolean
  /** the member price is in yuan */
  isYuan?: boolean
  isShowCart?: boolean
  isShowVip?: boolean
  isInsurance?: boolean
}

/** The same field holds fen in one feed and yuan in another; only an amount in yuan has decimals. */
const fen = (amount?: Id) => (Number.isInteger(Number(amount)) ? fenText(amount) : yuanText(amount))

export function goodsPrice(item: GoodsItem, isInsurance = false): string {
  if (isInsurance) return yuanText(item.goods_marketprice)
  if (item.goods_promotion_type && item.goods_promotion_price) return fen(item.goods_promotion_price)
  // free goods may come without a price in yuan
  return item.market_price || !item.goods_price
    ? fen(item.market_price ?? item.goods_price)
    : yuanText(item.goods_price)
}

export function goodsMemberPrice(item: GoodsItem, { isYuan = false, isInsurance = false } = {}): string {
  if (isInsurance) return yuanText(item.goods_price)
  const price = item.member_price_1 || item.member_price || 0
  return isYuan ? yuanText(price) : fen(price)
}

interface Offer {
  /** yuan */
  price: Id
  mark?: string
  priceName?: string
}
/** The offer of the mall at which everybody buys the goods, members too. */
export function offerOf(item: GoodsItem): Offer | undefined {
  const { book_price } = (item.pre_info ?? {}) as { book_price?: Id }
  if (Number(item.activity_type) === 1 && book_price) return { price: book_price, mark: '预售', priceName: '预售价' }
  const { price } = (item.newcomer_info ?? {}) as { price?: Id }
  if (Number(item.activity_type) === 2 && price) return { price, priceName: '新人价' }
  const isDiscounted = item.promotion_type === 'xianshi' || item.promotion_type === 'spike'
  return isDiscounted && item.promotion_price ? { price: item.promotion_price } : undefined
}

/** "2.5万人购买" */
export function soldText(count: Id = 0): string {
  const sold = Number(count) || 0
  const [shown, unit] = sold >= 10000 ? [sold / 10000, '万'] : [sold, '']
  return `${Math.round(shown * 10) / 10}${unit}人购买`
}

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

/** What a goods card shows of an item, and what it does when tapped. */
export function goodsInfo(props: GoodsCardProps) {
  const root = useRootStore()
  const item = computed(() => props.item)

  const isVip = computed(() => useVipStore().isVip)
  const goodsName = computed(() => item.value.short_name || item.value.name || item.value.goods_name || '')
  const goodsImg = computed(() => item.value.pic || item.value.goods_image_url || item.value.goods_image || '')
  const offer = computed(() => offerOf(item.value))
  /** members pay less than the list price, since their health card covers a part */
  const isInsurance = computed(() => props.isInsurance || Number(item.value.vip_state) === 2)
  const price = computed(() => (offer.value ? yuanText(offer.value.price) : goodsPrice(item.value, isInsurance.value)))
  const memberPrice = computed(() =>
    offer.value ? '0.00' : goodsMemberPrice(item.value, { isYuan: props.isYuan, isInsurance: isInsurance.value }),
  )
  const goodsId = () => item.value.sku_id || item.value.goods_id || ''

  function recordPageLink() {
    const step = { title: '商品详情页-底部更多推荐' }
    root.SET_PAGE_LINK({ id: 25, ...step })
    root.SET_PAGE_LINK_V2({ path: 'app/mall/page/goodsDetail', query: step })
  }

  function track() {
    const { gc_id_3, gc_id_2, gc_id_1, channel_last_category_name, cate_name } = item.value
    const id = String(goodsId())
    getSr().track('trigger_sku_component', {
      sku: { sku_id: id, sku_name: goodsName.value },
      spu: { spu_id: id, spu_name: goodsName.value },
      sku_category: [
        {
          sku_cat_id: String(gc_id_3 || gc_id_2 || gc_id_1 || ''),
          sku_cat_name: channel_last_category_name || cate_name || '默认分类',
          sku_parent_cat_id: 'null',
        },
      ],
      sale: { original_price: Number(price.value), current_price: Number(price.value) },
      primary_image_url: goodsImg.value,
    })
  }

  return {
    isInsurance,
    goodsName,
    mark: computed(() => item.value.mark || offer.value?.mark),
    priceName: computed(() => item.value.priceName || offer.value?.priceName),
    goodsImg,
    goodsSelling: computed(() => item.value.selling_point || item.value.goods_jingle || ''),
    goodsPrice: price,
    memberPrice,
    peopleNum: computed(() => soldText(item.value.goods_salenum || item.value.sales_volume)),
    showQuality: computed(() => {
      const { goods_type = '', is_virtual = '' } = item.value
      return `${goods_type}|${is_virtual}` === '0|0' || ['1', '3'].includes(String(goods_type))
    }),
    /** the member price is the main price, and the ordinary one stands beside it */
    vipStatus: computed(() =>
      props.isInsurance ? isVip.value : Number(memberPrice.value) > 0 && Number(item.value.is_member_price) > 0,
    ),

    navigatorTo() {
      const { url, click } = goodsRoute(item.value, item.value.finance_code || root.currentFinanceCode)
      const searched = currentPage()?.route.includes('app/search/index')
      if (searched) report('首页搜索结果-点击搜索结果商品', 'click')
      else if (click) report(click, 'click')
      if (props.from === 'recommend') recordPageLink()
      push(url)
      if (Number(item.value.data_type) !== 3) track()
    },

    addIntoCart: oneAtATime(async () => {
      if (!checkLogin()) return
      const [failure] = await decoratePromise(useMallStore().putCart({ goods_id: goodsId(), quantity: 1 }))
      // the store has told the user why
      if (!failure) showToast('添加成功')
    }),
  }
}
