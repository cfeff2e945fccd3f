/*
 * Turns cart lines and order lines into the one shape that a goods card shows. Cart lines pass
 * through the member and discount rules first, which may split a line, and `partsOf` then scales
 * the parts of a set to the pieces of each card. Order lines choose among the prices that they
 * already carry, and their parts are taken over as they are.
 */
import type { Id, LocalCartLine, LocalShop } from '@/store/types'
import type { GoodsPart } from '@/components/goods/goodsChose/goods'
import type { LocalOrderLine } from '@/utils/localOrders'
import { fenText, kvMultiply } from '@/utils/money'
import { discountText } from './prices'
import { timeDiscountOf } from './offers'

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

/**
 * Pictures can come as a comma-separated list: 'a.png,b.png' gives 'a.png', undefined gives ''.
 */
const firstOf = (texts = '') => texts.split(',')[0]!

/** What one piece of a part costs within the whole, in yuan. */
export const partPrice = ({ discount_type, discount_value, market_price }: Omit<CartPart, 'count' | 'group_sku_id'>) =>
  fenText(discount_type === 1 ? kvMultiply(kvMultiply(market_price, discount_value), 0.01) : (discount_value ?? 0))

/**
 * Scales the number but not the price: a part with count 2 in a set bought 3 times shows 6 pieces
 * at the price of one. Ids are compared as strings, since one side may hold a number and the other
 * its text.
 */
function partOf(part: CartPart, pieces: number): GoodsPart {
  const { product, sku_info } = part.snapshot ?? {}
  const own = sku_info?.find(({ sku_id }) => String(sku_id) === String(part.group_sku_id))
  const spec = own?.skuv?.[0]?.spec_value_value
  return {
    goods_name: product?.name ?? '',
    goods_image_url: firstOf(product?.pic),
    ...(spec && { spec_name: { 1: '规格' }, spec_value: { 1: spec } }),
    goods_number: part.count * pieces,
    goods_price: partPrice(part),
  } as GoodsPart
}

/**
 * `num` is the number of pieces on one card, which for a split line is less than that of the line.
 * Goods without `sku_group` have no parts.
 */
export const partsOf = ({ sku_group, num }: Pick<LocalCartLine, 'sku_group' | 'num'>) =>
  ((sku_group ?? []) as CartPart[]).map(part => partOf(part, num))

/** The lines of a cart; one that a discount covers only in part is shown as two. */
export function cartCards(lines: LocalCartLine[], discounts: LocalShop['timeDiscountSet'], isVip: boolean) {
  return lines.flatMap((line): GoodsCard[] => {
    const { id, name = '', pic, spec = '', price, num, vip_price, only_vip_price } = line
    // A missing member price becomes NaN or 0 here, so the line falls back to its normal price.
    const isMember = isVip && Number(vip_price) > 0
    const card = {
      name,
      image: pic,
      spec: spec.replaceAll(',', '\n'),
      isDrug: Boolean(line.is_prescribed_drug),
      isMember,
      price: isMember ? vip_price : price,
    }
    const found = discounts[id]
    // Members get no time discount on top of their price. With 5 pieces and a discount for 2,
    // `less` is 2 and the other 3 go to the full-price card.
    const less = isMember ? 0 : Math.min(found?.timeDiscountNumber ?? 0, num)
    const discount = timeDiscountOf(line)
    // `less` is above 0 only if a discount was found, hence `found!`. The suffix keeps this key
    // apart from that of the full-price card of the same line.
    const discounted = less > 0 && {
      ...card,
      key: `${id} less`,
      price: found!.price,
      struck: isMember ? only_vip_price : price,
      note: discount && discountText(discount, isMember),
      count: less,
      parts: partsOf({ ...line, num: less }),
    }
    // False when the discount covers the whole line, which then gives just the discounted card.
    const full = num > less && {
      ...card,
      key: String(id),
      count: num - less,
      parts: partsOf({ ...line, num: num - less }),
    }
    return [full, discounted].filter(part => part !== false)
  })
}

/**
 * `index` keeps the keys distinct when an order lists the same product more than once.
 */
export function orderCard(line: LocalOrderLine, index = 0): GoodsCard {
  const { productActualPrice, productPrice, price } = line
  // Without a promotion the actual price is ignored. With one, the old price is struck only if it
  // differs as a number, so '10.00' against 10 strikes nothing.
  const isLess = Number(line.promotionId) > 0
  return {
    key: `${line.productId} ${index}`,
    name: line.productName ?? line.name ?? '',
    image: firstOf(line.productPic ?? line.pic),
    spec: (line.productSpecifica ?? '').replaceAll(',', '\n'),
    isDrug: Boolean(line.is_prescribed_drug),
    price: (isLess ? productActualPrice : productPrice || price) || undefined,
    struck: isLess && Number(productPrice) !== Number(productActualPrice) ? productPrice : undefined,
    count: Number(line.productCount ?? line.num) || 0,
    parts: (line.childProductList ?? []).map(
      part =>
        ({
          goods_name: part.productName ?? '',
          goods_image_url: firstOf(part.productPic),
          ...(part.productSpecifica && { spec_name: { 1: '规格' }, spec_value: { 1: part.productSpecifica } }),
          goods_number: part.productCount,
          goods_price: String(part.productPrice ?? ''),
        }) as GoodsPart,
    ),
  }
}
