import type { PageQuery } from '@/platform/pages'
import { decoded } from '@/utils/text'
import type { Flag, Id } from '@/utils/wire'

/* The queries of the two checkouts. They stand in the page's address, so they hold no personal data. */

/** Of every purchase that starts at a goods page. */
interface Purchase {
  /** SKU */
  goods_id?: Id
  buynum?: Id
  /** from a live room */
  is_live?: Flag
  /** a request for help to buy */
  power_id?: Id
  /** a group buy of this activity, joining the group of this order unless it opens one */
  isSpell?: boolean
  gid?: Id
  pin_head_order_sn?: Id
  /** 1 presale with a deposit, 2 new user's price, 3 flash sale, 19 gift of a health card */
  activity_type?: Id
}

/** Goods that are delivered: one SKU by `goods_id` and `buynum`, or several lines by `cart_id`. */
export interface BuyStep1Query extends Purchase {
  /** lines as `writeLines` writes them: of the cart with `ifcart` 1, else SKUs */
  cart_id?: string
  ifcart?: Flag
  /** 1 friends have helped, 2 and the order is free of freight */
  power_status?: Id
  /** deliveries of a period purchase */
  cycle_num?: number
  /** the order that entitles to the purchase */
  consult_order_sn?: Id
  /** a doctor's recommendation */
  recommend_id?: Id
  from_scene?: string
}

/** Services, which are redeemed in a hospital. */
export interface BuyStepVr1Query extends Purchase {
  /** the buyer has to accept an agreement first */
  is_agreement?: Flag
  /** bought at the ordinary price, since an offer was refused */
  original_buy?: Flag
}

const textsOf = (query: object): PageQuery =>
  Object.fromEntries(
    Object.entries(query)
      .filter(([, value]) => value !== undefined && value !== '' && value !== false)
      .map(([name, value]) => [name, String(value)]),
  )

export const checkoutRoute = (query: BuyStep1Query) => ({ path: '/app/mall/page/buyStep1', query: textsOf(query) })
export const serviceCheckoutRoute = (query: BuyStepVr1Query) => ({
  path: '/app/mall/page/buyStepVr1',
  query: textsOf(query),
})

const flag = (text: string | undefined): Flag => (text === '1' ? 1 : 0)

const readPurchase = (query: PageQuery) => ({
  goods_id: query.goods_id ?? '',
  buynum: query.buynum ?? '1',
  is_live: flag(query.is_live),
  power_id: query.power_id ?? '0',
  isSpell: query.isSpell === 'true',
  gid: query.gid ?? '',
  pin_head_order_sn: query.pin_head_order_sn ?? '',
  activity_type: query.activity_type ?? '',
})

/** Reads the query of a checkout; what it leaves out has its default. */
export function readBuyStep1Query(query: PageQuery) {
  const purchase = readPurchase(query)
  const { goods_id, buynum } = purchase
  const periods = Number(query.cycle_num)
  // links from outside the app encode the lines
  const cart_id = query.cart_id ? decoded(query.cart_id) : writeLines([{ id: goods_id, count: buynum }])
  return {
    ...purchase,
    cart_id,
    power_id: query.cart_id ? '0' : purchase.power_id,
    ifcart: flag(query.ifcart),
    power_status: query.power_status ?? '',
    cycle_num: periods > 1 ? periods : 0,
    consult_order_sn: query.consult_order_sn ?? '',
    recommend_id: query.recommend_id ?? '',
    from_scene: query.from_scene ?? '',
  } satisfies Required<BuyStep1Query>
}

export const readBuyStepVr1Query = (query: PageQuery) =>
  ({
    ...readPurchase(query),
    is_agreement: flag(query.is_agreement),
    original_buy: flag(query.original_buy),
  }) satisfies Required<BuyStepVr1Query>

/** A line of an order: what it names (a line of the cart, or an SKU that is bought at once) and how many pieces. */
export interface OrderLine {
  id: Id
  count: Id
}

/** "11|1,12|3" */
export const writeLines = (lines: readonly OrderLine[]) => lines.map(({ id, count }) => `${id}|${count}`).join(',')
