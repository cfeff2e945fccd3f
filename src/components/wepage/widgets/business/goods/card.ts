import { isForNewcomers, isPresale } from '@/domain/goods/activities'
import { isHelpTime } from '@/domain/goods/offers'
import type { Id } from '@/utils/wire'
import { filePath } from '@/utils/images/hosts'
import type { GoodsAttributes } from './attributes'
import type { GoodsRecord, HelpOffer } from './records'
import type { Sale } from './sources'

/** What a card says about its goods. */
export interface GoodsFace {
  tags?: string[]
  /** in the picture's corner */
  flag?: string
  /** at the picture's lower edge */
  badge?: string
  /** friends can help to get the goods for this price */
  help?: HelpOffer | null
  /** before the price */
  caption?: string
  price?: Id
  /** after the price */
  unit?: string
  /** the price outside of this offer, struck through */
  formerPrice?: Id
  memberPrice?: Id
  /** the member price is the main one, and `price` stands beside it */
  memberFirst?: boolean
  note?: string
}

/** Whether friends can help to buy these goods now. */
export const helpIsOn = (offer: HelpOffer | null | undefined, now?: number) =>
  offer?.ma_status === '1' && isHelpTime(offer, now)

/** "1.5k+", "10w+" */
export function salesText(count: Id = 0) {
  const sold = Number(count) || 0
  if (sold > 100000) return `${Math.floor(sold / 10000)}w+`
  return sold > 1000 ? `${Math.floor(sold / 100) / 10}k+` : String(sold)
}

function mallPrice(item: GoodsRecord, short: boolean): GoodsFace {
  const { discount_price, price, member_price, is_member_price } = item
  if (discount_price) return { price: discount_price }
  if (isPresale(item)) return { caption: short ? '' : '预售价', price: item.book_price }
  if (isForNewcomers(item)) return { caption: short ? '' : '新人价', price: item.newcomer_info?.price ?? price }
  if (!(Number(member_price) > 0)) return { price }
  return { price, memberPrice: member_price, memberFirst: Number(is_member_price) > 0 }
}

const faces: Record<Sale, (item: GoodsRecord, attributes: GoodsAttributes, style: number) => GoodsFace> = {
  mall(item, { goodsPriceVisible, goodsSaleNumVisible, goodsHelpVisible }, style) {
    const helped = helpIsOn(item.help_goods_info)
    const sale = ['', '预售', '新人价'][Number(item.activity_type)]
    const tags = [helped && goodsHelpVisible ? '助力补贴' : '', sale ?? ''].filter(Boolean)
    const price = helped ? { price: item.help_goods_info?.ma_product_price } : mallPrice(item, style >= 3)
    return {
      tags,
      help: helped ? item.help_goods_info : undefined,
      ...(goodsPriceVisible ? price : {}),
      note: goodsSaleNumVisible && item.goods_salenum !== undefined ? `销量 ${salesText(item.goods_salenum)}` : '',
    }
  },

  group(item, { goodsPriceVisible, groupPriceVisible, groupPeopleNumberVisible, groupFlagVisible }, style) {
    const joined = Number(item.partUserCount) || 0
    return {
      flag: groupFlagVisible ? '拼团' : '',
      badge: item.reduceMount === undefined ? '' : `${style === 6 ? '省' : '拼着买省'}${item.reduceMount}元`,
      caption: '拼团价',
      price: goodsPriceVisible ? item.member_price : undefined,
      formerPrice: groupPriceVisible ? item.price : undefined,
      note: groupPeopleNumberVisible && style !== 6 ? `已参团${joined > 10000 ? '1W+' : joined}` : '',
    }
  },

  period: (item, { periodFlagVisible }) => ({
    tags: ['周期购'],
    flag: periodFlagVisible ? '周期购' : '',
    price: item.member_price,
    unit: '/期',
    note: item.price === undefined ? '' : `¥${item.price}/单买`,
  }),

  presale: (item, { groupFlagVisible }, style) => ({
    tags: ['预售'],
    flag: groupFlagVisible ? '定金预售' : '',
    caption: style < 3 ? '预售价' : '',
    price: item.book_price,
    formerPrice: item.market_price,
  }),
}

export const faceOf = (sale: Sale, item: GoodsRecord, attributes: GoodsAttributes) =>
  faces[sale](item, attributes, Number(attributes.listStyle))

const labels = ['huo-1-icon.png', 'hot-2-icon.png.png', 'sale-icon.png', 'new-icon.png', 'giveaway-icon.png']

/** Address of the label over the picture's upper edge. */
export function labelPicture({ goodLabelStyle, goodsLabelIconSrc = '' }: GoodsAttributes) {
  if (Number(goodLabelStyle) === 6) return goodsLabelIconSrc
  const file = labels[Number(goodLabelStyle) - 1]
  return file ? `${filePath}/widgets/wepage-${file}` : ''
}
