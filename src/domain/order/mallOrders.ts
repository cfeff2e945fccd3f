import type { GoodsPart } from '@/domain/goods/combination'
import type { Flag, Id } from '@/utils/wire'

/* Orders of the mall as its service sends them. Amounts are yuan texts; flags are 1 and 0, or true and false. */

type Mark = Flag | boolean

/** What the mall takes off, with the lines that explain it. */
export type OrderPromotion = [
  title: string,
  yuan: string,
  details?: {
    /** number of the insurance policy that pays for it */
    type?: Id
    extras?: { name: string; qty: Id; total: Id; discount: Id }[]
  } | null,
]

/** An insurance that comes with an order. */
export interface PetInsurance {
  /** where it is claimed */
  link?: string
  /** it can be claimed now */
  available?: Mark
  /** the order was redeemed, but in a hospital that does not take part */
  use_state?: Mark
}

/** Who has joined a group buy. */
export interface OrderGroup {
  pin_count: number
  order_list: { portrait: string }[]
}

export interface OrderGoods {
  /** names the line in after-sale requests */
  rec_id: number
  /** SKU */
  goods_id: Id
  goods_name: string
  goods_spec?: string
  image_url: string
  goods_price: string
  goods_num: Id
  /** 6: the line has a price of its own for all pieces, `goods_pay_price` */
  promotion_type?: Id
  goods_pay_price?: string
  /** not 0: an after-sale request may be made */
  refund?: Id
  group_goods_list?: GoodsPart[]
}

/** The two payments of a presale. */
export interface PresaleStages {
  deposit?: string
  /** what is to pay after the deposit: less the voucher, with the freight */
  rest?: string
  is_pay_deposit?: Mark
  /** the rest is paid */
  is_pay_reset?: Mark
  rest_begin_date?: string
  rest_end_date?: string
  /** seconds */
  rest_begin_date_int?: number
  deposit_pay_time?: string
  rest_pay_time?: string
  deposit_pay_type?: string
  rest_pay_type?: string
  deposit_refund_status?: string
  rest_refund_status?: string
}

/** An order for goods that are delivered. */
export interface MallOrder {
  order_id: Id
  order_sn: string
  pay_sn: string
  /** above 0: payment knows the order by this number */
  datacenter_order_sn?: Id
  store_name: string
  /** "0" cancelled, "10" to pay, "20" paid, "30" shipped, "40" completed */
  order_state: string
  /** "待付款", "待发货", "待收货", "已发货", "已完成", "交易完成", "已取消" and others */
  state_desc: string
  /** an after-sale request holds the order */
  if_lock?: Mark
  if_deliver?: Mark
  if_receive?: Mark
  if_delay?: Mark
  if_refund_cancel?: Mark
  if_evaluation?: Mark
  if_evaluation_again?: Mark
  /** where it is missing, stored-value cards may pay */
  can_pay_by_card?: Mark
  /** 4 group buy, 13, 17 health card, 18 home doctor, 21 */
  order_type: Id
  /** 1 presale */
  activity_type?: Id
  /** "0": one parcel, and not split so far */
  order_father?: string
  /** it was split into other orders */
  order_demolition?: Mark
  /** "1": a purchase in periods, whose deliveries are orders of their own */
  is_head?: string
  first_order?: Id

  order_amount: string
  goods_amount?: string
  shipping_fee?: string
  voucher_price?: string
  /** above 0 the store has lowered the price, below 0 raised it */
  seller_discount_price?: string
  real_pay_amount?: string
  promotion?: OrderPromotion[]
  /** "pointpay" or a name to show */
  payment_name?: string

  add_time?: string
  payment_time?: string
  shipping_time?: string
  finnshed_time?: string
  /** seconds left to pay; in a list it stands with the group */
  order_tips_time?: number

  reciver_name?: string
  reciver_phone?: string
  reciver_addr?: string

  /** on the page of the order */
  goods_list?: OrderGoods[]
  /** in a list of orders */
  extend_order_goods?: { goods_image_url: string; goods_name: string; goods_price: string; goods_num: Id }[]
  zengpin_list?: { goods_id: Id; goods_name: string; goods_num: Id }[]
  pre_info?: PresaleStages

  cycle_info?: { date_desc: string; delivery_date: string; delivery_info: string }[]
  cycle_order?: { order_id: Id; pay_sn: string; push_type: Id; state_desc: string }[]
  cycle_price?: string
  /** days */
  delivery_interval?: Id

  pintuan_info?: OrderGroup
  pin_order_sn?: string
  pet_insurance?: PetInsurance
}

/** Orders that are paid together. */
export interface MallOrderGroup {
  pay_sn: string
  /** seconds left to pay */
  order_tips_time: number
  order_list: MallOrder[]
}

/** What has become of the after-sale requests of an order: 1 under way, 2 refunded. */
export interface OrderRefund {
  refund_id?: Id
  /** of a service */
  refund_sn?: string
  state: Id
}

export interface RedeemCode {
  vr_code: string
  /** "1" used */
  vr_state: string
  /** until when it is valid, or what becomes of its refund */
  vr_code_desc: string
  qr_pic_url?: string
}

/** An order for a service or a card, which the buyer redeems in a hospital. */
export interface MallVrOrder {
  order_id: Id
  /** payment knows the order by it as well */
  order_sn: string
  erp_order_sn?: string
  pin_order_sn?: string
  store_name: string
  /** "4" group buy, "17" health card, "18" home doctor, else a plain service */
  order_type: Id
  /** "待付款", "已支付", "已完成" or "已取消" */
  state_desc: string
  /** "10" to pay */
  order_state: string
  /** seconds left to pay */
  order_tips_time?: number

  goods_id: Id
  goods_commonid: Id
  goods_name: string
  goods_image_url: string
  goods_spec?: string
  goods_price: string
  goods_num: Id

  order_amount: string
  voucher_price?: Id
  promotion?: OrderPromotion[]
  can_pay_by_card?: Mark
  first_order?: Id
  /** "pointpay" or a name to show */
  payment_name?: string
  add_time?: string
  payment_time?: string
  finnshed_time?: string

  code_list?: RedeemCode[]
  /** 1: what was not used in time can be refunded */
  vr_invalid_refund?: Flag
  if_refund?: Mark
  /** a refund can be asked for now */
  if_resend?: Mark
  if_evaluation?: Mark
  if_evaluation_again?: Mark

  gift_order_list?: {
    order_id: Id
    goods_id: Id
    goods_name: string
    goods_image: string
    goods_spec?: string
    goods_num: Id
  }[]
  pintuan_info?: OrderGroup
  /** above 0 there is one */
  snapshot_id?: number
  /** the contract with a home doctor */
  sign_id?: Id
  pet_insurance?: PetInsurance
  /** template of a health card */
  card_tid?: Id
}
