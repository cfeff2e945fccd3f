import type { GoodsPart } from '@/domain/goods/combination'
import type { LocalCartLine, LocalShop } from '@/store/types'
import { fenText, kvMultiply } from '@/utils/money'
import type { Id } from '@/utils/wire'
import type { LocalOrderLine } from './localOrders'
import { timeDiscountOf } from './offers'
import { discountText, memberPriceBeyondDiscount } from './prices'

/** Goods of a cart or an order as their card shows them. Prices are yuan. */
export interface GoodsCard {
  key: string
  name: string
  image?: string
  /** one line for each value */
  spec: string
  isDrug: boolean
  price?: Id
  /** the price is that of members */
  isMember?: boolean
  struck?: Id
  /** what the discount gives */
  note?: string
  count: number
  parts: GoodsPart[]
}

/** A part of goods that are sold as one, as carts have it. Prices are fen. */
interface CartPart {
  group_sku_id: Id
  count: number
  discount_type?: number
  discount_value?: Id
  market_price?: Id
  snapshot?: {
    product?: { name?: string; pic?: string }
    sku_info?: { sku_id: Id; skuv?: { spec_value_value?: string }[] }[]
  }
}

const firstOf = (texts = '') => texts.split(',')[0]!

interface PartFacts {
  name?: string
  pictures?: string
  spec?: string
  count?: number | string
  /** yuan */
  price: string
}
/** A part in the form that `GroupGoodsList` shows. */
const goodsPart = ({ name = '', pictures, spec, count, price }: PartFacts) =>
  ({
    goods_name: name,
    goods_image_url: firstOf(pictures),
    ...(spec && { spec_name: { 1: '规格' }, spec_value: { 1: spec } }),
    goods_number: count,
    goods_price: price,
  }) as GoodsPart

/** What one piece of a part costs within the whole, in yuan. */
export const partPrice = ({ discount_type, discount_value, market_price }: Omit<CartPart, 'count' | 'group_sku_id'>) =>
  fenText(discount_type === 1 ? kvMultiply(kvMultiply(market_price, discount_value), 0.01) : (discount_value ?? 0))

function partOf(part: CartPart, pieces: number): GoodsPart {
  const { product, sku_info } = part.snapshot ?? {}
  const own = sku_info?.find(({ sku_id }) => String(sku_id) === String(part.group_sku_id))
  return goodsPart({
    name: product?.name,
    pictures: product?.pic,
    spec: own?.skuv?.[0]?.spec_value_value,
    count: part.count * pieces,
    price: partPrice(part),
  })
}

export const partsOf = ({ sku_group, num }: Pick<LocalCartLine, 'sku_group' | 'num'>) =>
  ((sku_group ?? []) as CartPart[]).map(part => partOf(part, num))

/** The lines of a cart; one that a discount covers only in part is shown as two. */
export function cartCards(lines: LocalCartLine[], discounts: LocalShop['timeDiscountSet'], isVip: boolean) {
  return lines.flatMap((line): GoodsCard[] => {
    const { id, name = '', pic, spec = '', num, vip_price } = line
    const isMember = isVip && Number(vip_price) > 0
    const price = isMember ? memberPriceBeyondDiscount(line) : line.price
    const card = {
      name,
      image: pic,
      spec: spec.replaceAll(',', '\n'),
      isDrug: Boolean(line.is_prescribed_drug),
      isMember,
      price,
    }
    const assigned = discounts[id]
    // a member price can be lower than the discount, which then changes nothing
    const isDiscounted = assigned && !(isMember && Number(price) === Number(vip_price))
    const discounted = isDiscounted ? Math.min(assigned.timeDiscountNumber, num) : 0
    const cards: GoodsCard[] = []
    if (num > discounted) {
      const count = num - discounted
      cards.push({ ...card, key: String(id), count, parts: partsOf({ ...line, num: count }) })
    }
    if (discounted > 0) {
      const discount = timeDiscountOf(line)
      cards.push({
        ...card,
        key: `${id} discounted`,
        price: isMember ? vip_price : assigned!.price,
        struck: price,
        note: discount && discountText(discount, isMember),
        count: discounted,
        parts: partsOf({ ...line, num: discounted }),
      })
    }
    return cards
  })
}

export function orderCard(line: LocalOrderLine, index = 0): GoodsCard {
  const { productActualPrice, productPrice, price } = line
  const isDiscounted = Number(line.promotionId) > 0
  return {
    key: `${line.productId} ${index}`,
    name: line.productName ?? line.name ?? '',
    image: firstOf(line.productPic ?? line.pic),
    spec: (line.productSpecifica ?? '').replaceAll(',', '\n'),
    isDrug: Boolean(line.is_prescribed_drug),
    price: (isDiscounted ? productActualPrice : productPrice || price) || undefined,
    struck: isDiscounted && Number(productPrice) !== Number(productActualPrice) ? productPrice : undefined,
    count: Number(line.productCount ?? line.num) || 0,
    parts: (line.childProductList ?? []).map(part =>
      goodsPart({
        name: part.productName,
        pictures: part.productPic,
        spec: part.productSpecifica,
        count: part.productCount,
        price: String(part.productPrice ?? ''),
      }),
    ),
  }
}
