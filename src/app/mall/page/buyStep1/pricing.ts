import type { GoodsPart } from '@/domain/goods/combination'
import type { GiftOfLine } from '@/domain/goods/gifts'
import type { PresaleInfo } from '@/domain/goods/offers'
import type { Id } from '@/utils/wire'

/* What the mall answers when it prices an order. Amounts are yuan texts; an empty record comes as an empty list. */

export interface OrderVoucher {
  voucher_id: Id
  /** its kind */
  voucher_t_id: Id
  voucher_store_id: Id
  voucher_price: string
  /** what the goods have to cost */
  voucher_limit: string
  voucher_title: string
  date_desc: string
  is_usable: Id
}

/** `rest` is what all pieces cost beside the deposit, with freight and after the voucher. */
export type OrderPresale = PresaleInfo & { rest?: string }

export interface OrderGoods {
  goods_id: Id
  goods_name: string
  goods_image_url: string
  goods_spec?: string
  goods_price: string
  goods_num: Id
  /** of each delivery of a period purchase */
  cycle_price?: string
  is_member_price?: Id
  ifpromotion?: unknown
  /** 1 presale with a deposit, 2 new user's price */
  activity_type?: Id
  pre_info?: OrderPresale | []
  /** can be bought, and there are enough */
  state?: unknown
  storage_state?: unknown
  /** 1 too few, 2 invalid, 3 off the shelf, 4 presale */
  invalid_type?: Id
  is_live?: Id
  gift_list?: GiftOfLine[]
  goods_type?: Id
  group_goods_list?: GoodsPart[]
}

export interface Extras {
  extras?: { name: string; qty: Id; total: Id; discount: Id }[]
}
export interface Promotion {
  title: string
  discount: string
  extras?: Extras['extras']
}

export interface OrderStore {
  store_name: string
  store_goods_total: string
  goods_list: OrderGoods[]
  /** the voucher that is applied */
  store_voucher_info?: OrderVoucher | []
  store_voucher_list?: Record<string, OrderVoucher> | []
  promotions?: Promotion[]
  freight_message?: string
  store_mansong_rule_list?: { desc?: { desc?: string }; discount?: string } | []
}

export interface OrderAddress {
  address_id: Id
  true_name: string
  mob_phone: string
  area_info: string
  address_desc?: string
  address: string
}

export interface CycleDelivery {
  date_desc: string
  delivery_date: string
  delivery_info: string
}

export interface Pricing {
  weixin_mini_openid?: string
  child_product_list?: unknown[]
  address_info?: OrderAddress | []
  store_cart_list: Record<string, OrderStore>
  /** after vouchers, with the freight */
  store_final_total_list: Record<string, string>
  order_amount: string
  address_api?: { content?: Record<string, string>; offpay_hash?: string; offpay_hash_batch?: string }
  vat_hash?: string
  sk_freight_encrypt?: string
  first_order?: Id
  cycle_info?: CycleDelivery[]
}

/** A record, unless it came as an empty list. */
export const record = <T extends object>(value: T | [] | null | undefined): T | undefined =>
  Array.isArray(value) ? undefined : (value ?? undefined)
