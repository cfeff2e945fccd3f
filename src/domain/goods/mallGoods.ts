import type { Flag, Id } from '@/utils/wire'
import type { GoodsPart } from './combination'
import type { CycleInfo, HelpGoodsInfo, PresaleInfo } from './offers'
import type { Specs } from './skuKey'

/*
 * What the mall answers for an SKU, as far as the app reads it. The mall's prices are texts in yuan and its times Unix
 * seconds; the services for flash sales and group buys count in fen and write times as texts. An empty record may come
 * as an empty list.
 */

/** Other goods that are offered as one more choice: the same thing for cats and for dogs. */
export interface Relevance {
  spec_name?: string
  spec_value?: RelatedGoods[]
}
export interface RelatedGoods {
  goods_id: Id
  /** its name in the choice */
  goods_spec: string
}

export interface GoodsVoucher {
  voucher_t_id: Id
  voucher_t_title?: string
  voucher_t_price: string
  voucher_t_limit: string
  voucher_day_text?: string
  /** how many are left */
  voucher_t_total: Id
  /** the user's own, once it is claimed */
  voucher_id?: Id
  /** 1: valid for the whole mall, else for some goods */
  voucher_t_type: Id
}

export interface GoodsInfo extends Specs {
  /** SKU */
  goods_id: Id
  /** the goods that the SKU is a variant of */
  goods_commonid: Id
  goods_name: string
  goods_jingle?: string
  /** "0" is delivered, "1" is redeemed in a hospital */
  is_virtual: Id
  /** "0": off the shelf */
  goods_state: Id
  goods_storage: Id
  goods_salenum?: Id
  gc_id?: Id
  gc_id_1?: Id
  gc_id_2?: Id
  gc_id_3?: Id
  cate_name?: string

  goods_price: string
  goods_marketprice: string
  /** "xianshi" for a time, "member" for members, "spike" for a few pieces */
  promotion_type?: string
  promotion_price?: string
  /** "0.00": none */
  member_price?: string
  /** the member price is what this user pays */
  is_member_price?: Flag
  is_vip_discount?: Flag
  /** 2: bought against the service credit of a health card */
  vip_state?: Id
  xianshi_price?: string
  xianshi_starttime?: number
  xianshi_endtime?: number
  xianshi_is_loop?: Id
  xianshi_remaintime?: Id
  /** only the first pieces get the discount */
  max_limit?: Id
  /** 1 presale with a deposit, 2 new user's price, 3 flash sale, 19 gift of a health card */
  activity_type?: Id
  newcomer_info?: { price?: string; end_timestamp?: number } | []
  pre_info?: PresaleInfo | []
  cycle_info?: CycleInfo
  voucher?: GoodsVoucher[] | null

  /** pieces for each order, of goods, services and "spike" offers; 0 without a limit */
  goods_limit?: Id
  virtual_limit?: Id
  upper_limit?: Id

  /** the value whose picture shows the SKU */
  color_id?: Id
  relevance?: Relevance | []
  /** a combination of goods unless it is 0 */
  goods_type?: Id
  group_goods_list?: GoodsPart[] | null
  /** 1: may go into the cart */
  cart?: Id
  freight?: Id
  goods_freight?: string

  /** services: the code is valid until `virtual_indate` (1), or else so many days */
  validity_type?: Id
  virtual_indate?: Id
  virtual_invalid_refund?: Id
  goods_package_body?: string
  goods_use_body?: string
  /** a plan for a year of health, with a screen of its own */
  health_plan_type?: string

  contract_1?: Id
  contract_2?: Id
  contract_3?: Id
  contract_4?: Id
  contract_5?: Id
  contract_6?: Id
  contractlist?: { cti_id: Id; cti_icon_url_60: string; cti_name: string }[] | null
}

/** Whether goods are delivered to an area, and when. */
export interface Delivery {
  if_store?: unknown
  /** "无货": no */
  if_store_cn?: string
  content?: string
  goods_storage?: Id
}

export interface GiftEntry {
  gift_goodsid: Id
  gift_goodsname: string
  gift_goodsimage?: string
  gift_amount: Id
  goods_storage: Id
}

/** Goods in a list of the mall. */
export interface ListedGoods {
  goods_id: Id
  goods_name: string
  goods_image_url: string
  goods_price: string
  activity_type?: Id
  pre_info?: PresaleInfo | []
}

export interface GoodsEvaluation {
  geval_id?: Id
  member_avatar: string
  geval_frommembername: string
  geval_scores: Id
  geval_addtime_date: string
  geval_content: string
  goods_name_title?: string
  geval_image_240?: string[] | null
  geval_content_again?: string
  geval_addtime_again_date?: string
  geval_image_again_240?: string[] | null
}

export interface GoodsDetailAnswer {
  goods_info: GoodsInfo
  /** SKUs by the ids of their values: { '11|305': '200101' } */
  spec_list?: Record<string, Id> | [] | null
  /** pictures by the value that they show; the second ones are for visitors from a live room */
  spec_image?: Record<string, string> | [] | null
  nw_spec_image?: Record<string, string> | [] | null
  /** addresses separated by commas */
  goods_image?: string
  nw_goods_image?: string[] | null
  /** the main picture */
  goods_image_url?: string
  video_path?: string
  goods_hair_info?: Delivery
  help_goods_info?: HelpGoodsInfo | []
  goods_commend_list?: ListedGoods[] | null
  /** other goods for the user when these are sold out */
  recommends?: ListedGoods[] | null
  /** 1: there are more of them */
  recommend_has_more?: Id
  goods_evaluate_info?: { all?: Id; good_percent?: Id }
  goods_eval_list?: GoodsEvaluation[] | null
  gift_array?: GiftEntry[] | null
  insurance_infos?: { gift_list?: GiftEntry[] | null; manjiansong_info?: { coupon_number?: Id } | [] } | []
  /** the buyer has to accept an agreement */
  is_agreement?: Flag
  /** 1: an insurance, which is not sold here */
  is_insurance?: Id
  store_info?: { store_id: Id; store_name: string }
}
