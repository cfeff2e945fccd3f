/*
 * Builds the body of an order from the cart, the service's quote and the receiver. orderOf takes
 * the totals from the quote instead of adding up the lines, and has productOf turn each line into
 * a product, which in turn nests the parts of a combination through partsOf. Line prices are
 * converted from yuan to fen on the way, while amounts in the quote pass through as they are. The
 * functions keep no state and leave their input unchanged.
 */
import type { LocalCartLine, LocalShopFacts } from '@/store/types'
import { yuan2fen } from '@/utils/money'

/** The price of a cart delivered to a place, from the service. Amounts are fen, the weight is grams. */
export interface Quote {
  /**
   * Does not contain the delivery fee: orderOf adds that on top for the total.
   */
  actualMoneyByMinUnit: number
  reduceMoneyByMinUnit: number
  /** delivery fee after and before reductions */
  mirtActualDjMoneyByMinUnit: number
  mirtDjMoneyByMinUnit: number
  totalWeight: number
  /** yuan */
  reduceDelivery?: { ReachMoney: number; ReduceMoney: number } | null
  calcList?: { promotionFee: number; promotionId: number; promotionTitle: string; promotionType: number }[] | null
  /**
   * Matched to cart lines by skuId, and also sent as a whole, as JSON, in `test_value`.
   */
  promotionProduct?: DiscountedGoods[] | null
}
interface DiscountedGoods {
  /**
   * A text, whereas a cart line may hold a number, so productOf compares after String().
   */
  skuId: string
  promotionId: number
  promotionType: number
  discountCount: number
  discountPrice: number
}

/** Who gets the order, and where. */
export interface Receiver {
  latitude: number
  longitude: number
  /**
   * Replaced by an empty text when the buyer fetches the goods.
   */
  receiver_address: string
  receiver_name: string
  receiver_phone: string
  /** "北京市 北京市 朝阳区" */
  area?: string
}

interface Part {
  group_sku_id: unknown
  group_product_id: unknown
  product_id?: unknown
  count: number
  discount_type?: number
  discount_value?: unknown
  /**
   * Sent without conversion, so it has to be fen already, unlike the price of a cart line.
   */
  market_price?: unknown
  /**
   * Without a snapshot the fields read from it are undefined, and JSON leaves them out.
   */
  snapshot?: { product?: Record<string, unknown> }
}

/**
 * A line without parts gives null and not an empty list.
 */
const partsOf = (line: LocalCartLine) =>
  line.sku_group?.length
    ? (line.sku_group as Part[]).map(part => {
        const { bar_code, pic, product_type, name, term_type, term_value, virtual_invalid_refund } =
          part.snapshot?.product ?? {}
        return {
          discount_count: 0,
          discount_price: 0,
          source: 0,
          combine_type: 0,
          rec_id: 0,
          child_product_list: null,
          promotion_id: 0,
          promotion_type: 0,
          sku: String(part.group_sku_id),
          parent_sku: String(part.product_id ?? ''),
          number: part.count,
          product_id: String(part.group_product_id),
          group_discount_type: part.discount_type,
          group_discount_value: part.discount_value,
          price: part.market_price,
          bar_code,
          image: pic,
          product_type,
          product_name: name,
          term_type,
          term_value,
          virtual_invalid_refund,
        }
      })
    : null

function productOf(line: LocalCartLine, discounted: DiscountedGoods[]) {
  const sku = String(line.sku_id)
  // Takes the first discount for the sku. Without one, the spread below adds nothing and the
  // product carries no promotion keys at all.
  const less = discounted.find(({ skuId }) => skuId === sku)
  return {
    bar_code: '',
    discountCount: 0,
    number: Number(line.num),
    price: yuan2fen(line.price),
    product_id: String(line.id),
    product_name: line.name,
    sku,
    parent_sku: '',
    image: line.pic,
    spec: line.spec,
    group_discount_type: 0,
    group_discount_value: 0,
    product_type: line.product_type,
    child_product_list: partsOf(line),
    source: 0,
    combine_type: 0,
    rec_id: 0,
    term_type: line.term_type ?? 0,
    term_value: line.term_value ?? 0,
    virtual_invalid_refund: line.virtual_invalid_refund,
    ...(less && {
      promotion_id: less.promotionId,
      promotion_type: less.promotionType,
      discount_count: less.discountCount,
      discount_price: less.discountPrice,
    }),
  }
}

interface Ordering {
  shop: LocalShopFacts
  lines: LocalCartLine[]
  quote: Quote
  receiver: Receiver
  /** the buyer fetches the goods */
  isPickup: boolean
  /**
   * This and the other fields that orderOf does not name reach the order through `rest`, so a
   * field added here is sent too.
   */
  channel_id: number
  /** "YYYY-MM-DD HH:mm:ss" */
  expected_time: string
  pickup_station_id: unknown
  buyer_memo: string
  consult_order_sn: string
  /**
   * Left out of the order when empty, zero or undefined.
   */
  dis_id?: unknown
  extraInfo: Record<string, unknown>
}

/** An order as its service takes it. Amounts are fen. */
export function orderOf({ shop, lines, quote, receiver, isPickup, extraInfo, dis_id, ...rest }: Ordering) {
  // A pickup costs no delivery fee, whatever the quote says. `total` uses this value, so 5800 for
  // goods and a fee of 500 give 6300 or, for a pickup, 5800.
  const freight = isPickup ? 0 : quote.mirtActualDjMoneyByMinUnit
  // `area` is taken out so that the spread of `who` does not send it next to the three fields made
  // from it.
  const { area = '', ...who } = receiver
  // "京 京 朝" gives state 京, city 京 and district 朝. Missing parts become empty texts, and a pickup
  // leaves all three empty.
  const [receiver_state = '', receiver_city = '', receiver_district = ''] = isPickup ? [] : area.split(' ')
  // The order of the spreads matters: the pickup fields must follow `rest` and `who`, or the
  // station and the address given there would win.
  return {
    order: {
      sku: '',
      text_value: '',
      invoice: '',
      ...rest,
      freight,
      goods_total: quote.actualMoneyByMinUnit,
      total: quote.actualMoneyByMinUnit + freight,
      privilege: quote.reduceMoneyByMinUnit,
      total_weight: quote.totalWeight,
      shop_id: shop.finance_code,
      shop_name: shop.shop_name,
      test_value: JSON.stringify(quote.promotionProduct ?? []),
      ...who,
      ...(isPickup && { order_type: 3, receiver_address: '', pickup_station_id: null }),
      receiver_state,
      receiver_city,
      receiver_district,
      ...(dis_id ? { dis_id } : {}),
      extraInfo,
    },
    order_products: lines.map(line => productOf(line, quote.promotionProduct ?? [])),
    order_promotions: (quote.calcList ?? []).map(item => ({
      promotion_fee: item.promotionFee,
      promotion_id: item.promotionId,
      promotion_title: item.promotionTitle,
      promotion_type: item.promotionType,
    })),
    pay_info: {},
  }
}
