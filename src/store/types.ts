/* Records that the store holds. Answers of the services carry more fields; here stand those that the app reads. */

import type { Flag, Id } from '@/utils/wire'

export interface UserInfo {
  token?: string | null
  userId?: string
  openId?: string
  unionId?: string
  /** the bound mobile number; only a user who has one counts as signed in */
  wechatMobile?: string
  member_name?: string
  /** 1 after a sign-in, 2 once accounts have been merged */
  syncStatus?: number
  userName?: string
  userAvatar?: string
  newUser?: boolean
  vip?: unknown
  // the profile
  userMobile?: string
  /** 1 male, 2 female */
  userSex?: number
  userBirthday?: string
  firstRaisesPet?: string
  province?: string
  city?: string
  area?: string
}

export interface Pet {
  petId: string
  id?: number
  userId?: string
  petName?: string
  petAvatar?: string
  /** "YYYY-MM-DD 00:00:00" */
  petBirthday?: string
  petHomeday?: string
  /** 1 male, 2 female */
  petSex?: number
  /** 1000 cat, 1001 dog, 1002 other */
  petKindof?: number
  petKindofStr?: string
  petVariety?: number
  petVarietyStr?: string
  petLong?: number
  petWeight?: number
  petHeight?: number
  petNeutering?: Flag
  /** −1: not recorded */
  petVaccinated?: number
  /** −1: not recorded */
  petDeworming?: number
  petSource?: number
  /** 0 normal, 2 reported lost */
  petStatus?: number
  petRemark?: string
  dogLicenceCode?: string
  dogVaccinateCode?: string
  /** set once the nose print is registered */
  faceId?: string
  insuranceFaceId?: string
  petCode?: string
  ageStr?: string
  ageConversionStr?: string
}

/** A place as the map service describes it, with the names that the app shows. */
export interface Position {
  /** the city */
  name?: string
  /** the place shown to the user */
  fullname?: string
  location?: { lat: number; lng: number }
  address?: string
  address_component?: { province?: string; city?: string; district?: string; street?: string; street_number?: string }
  ad_info?: { adcode?: string; province?: string; city?: string; district?: string }
  address_reference?: { landmark_l2?: { title?: string } }
  /** an entry of the user's address book, and no place that the phone has found */
  isOwnAddress?: boolean
}

export interface MemberInfo {
  health_val?: number
  current_level?: number
  current_level_name?: string
  current_level_val?: number
  next_level_val?: number
}

/** A step on the user's way to an order. */
export interface PageLinkStep {
  id: number
  title: string
  data?: object
}
export interface PageLinkV2Step {
  /** route without a leading slash */
  path: string
  query: object
}

/** What a scanned code said of the campaign that it belongs to. */
export interface PageCrm {
  activityCode?: string
  channelCode?: string
  pageId?: string
  ds_uid?: string
}

export interface WePage {
  /** the published page and its draft, as JSON texts */
  content?: string
  draft?: string
  updateTime?: string
  /** the page, read from one of them */
  topic?: unknown
}
export type WePageMode = 'content' | 'draft'

/** Form fields of an upload to the object storage. */
export interface UploadPolicy {
  expire?: number | string
  [field: string]: unknown
}

/** The campaign for new users. */
export interface NewPersonConfig {
  /** banner picture */
  pic?: string
  /** Unix seconds; 0 for none */
  end_date?: Id
  /** the server's time when the record was sent, Unix seconds */
  sys_time?: Id
  /** of the card that shares it */
  title?: string
  cover?: string
}

/** Love coins that users are given. */
export interface CharityConfig {
  /** on the first visit */
  g_first_access_charity_coin?: number
  /** when a friend gives for the first time */
  g_invite_friend_coin?: number
  g_everyday_max_coin?: number
}

// ---------------------------------------------------------------------------------------------------------------- mall

export interface MallUser {
  /** identifies the user to the mall */
  key?: string
  userid?: Id
}

export interface MallCartGoods {
  cart_id: Id
  goods_id: Id
  store_id: Id
  goods_name: string
  goods_image_url: string
  goods_spec?: string
  /** yuan */
  goods_price: string
  goods_num: Id
  /** yuan */
  goods_total: string
  goods_storage: Id
  storage_state?: boolean
  /** false: cannot be bought any more */
  state?: boolean
  /** above 0: cannot be selected; 4: presale */
  invalid_type?: number
  /** "1": selected */
  cart_state?: string
  is_member_price?: Id
  ifpromotion?: unknown
  vip_state?: Id
  promotion_info?: {
    promotion_type: string
    promotion_price: string
    goods_price: string
    max_limit: string
    upper_limit: string
  }
  choose_member?: unknown
  goods_limit?: string
  gift_list?: {
    gift_id: Id
    gift_goodsid: Id
    gift_goodsname: string
    gift_amount: Id
    goods_storage: Id
  }[]
  goods_type?: Id
  group_goods_list?: unknown[]
  gc_id?: Id
  gc_id_1?: Id
  cate_name?: string
  goods_marketprice?: string
  promotion_type?: Id
  promotion_price?: string
}

export interface MallCart {
  cart_count: number
  cart_list: {
    store_id: Id
    store_name: string
    mansong?: { desc: string }[]
    goods: MallCartGoods[]
    /** every line of the store is selected; the cart page's own mark */
    checked?: boolean
  }[]
  sum: Id
}

/** An entry of the address book. */
export interface MallAddress {
  address_id?: Id
  true_name?: string
  mob_phone?: string
  area_info?: string
  address?: string
  area_txlat?: Id
  area_txlng?: Id
  is_default?: Id
  isdeal?: unknown
  city_id?: Id
  area_id?: Id
  fullname?: string
  name?: string
}

// ------------------------------------------------------------------------------------------------------ local delivery

/** A promotion of a shop or of its goods; type 2 is a discount for a limited time. */
export interface LocalPromotion {
  type: number
  reach_money?: Id
  reduce_money?: Id
  /** 0: a rate, else a fixed price */
  timeDiscount_type?: number
  timeDiscount_value?: number
  /** most discounted lines in an order; 0 is no limit */
  timeDiscount_maxSkuCountByOrder?: number
  /** "YYYY-MM-DD HH:mm:ss" */
  timeDiscount_endDate?: string
  /** 0: the discount has no stock of its own */
  timeDiscount_limitCountByStock?: number
  timeDiscount_remainCountByStock?: number
  /** most discounted pieces in an order; 0 is no limit */
  timeDiscount_limitCountByOrder?: number
  showText?: string
}

export interface LocalCartLine {
  id: Id
  sku_id: Id
  num: number
  price: Id
  /** price under the discount: yuan for a rate, fen for a fixed price */
  marketing_price?: Id
  stock?: number
  /** 1 on sale, 0 taken off the shelf: the name reads the other way */
  isInvalid?: number
  promotion?: LocalPromotion[] | null
  name?: string
  pic?: string
  spec?: string
  vip_price?: Id
  only_vip_price?: Id
  weight?: number
  product_type?: number
  sku_group?: { count: number; group_product_id: Id; group_sku_id: Id; product_type: number }[]
  is_prescribed_drug?: boolean
  category_id?: Id
  channel_last_category_name?: string
  categoryId?: Id
  category_type?: number
  active?: boolean
  term_type?: number
  term_value?: Id
  virtual_invalid_refund?: unknown
}

/** How many pieces of a line are sold at the discounted price. */
export interface TimeDiscount {
  data: LocalCartLine
  timeDiscountNumber: number
  /** yuan */
  price: Id
  originPrice: Id
}

/** A local-delivery shop. */
export interface LocalShopFacts {
  finance_code?: Id
  promotion?: LocalPromotion[] | null
  /** yuan */
  shipping_fee?: number
  /** yuan */
  min_charge?: number
  shop_name?: string
  shop_image?: string
  shop_mobile?: string
  shop_address?: string
  pointx?: Id
  pointy?: Id
  notice?: string
  mini_banner?: { image_url: string; url?: string; content?: string }[]
  is_self_lifting?: boolean
  delivery_express?: unknown
  /** Unix seconds */
  service_open_time?: number
  service_close_time?: number
  /** 1 Monday to 7 Sunday */
  service_date?: number[]
  /** 2: takes no orders */
  service_status?: number
  advance_order?: boolean
  advance_date?: number[]
  /** minutes */
  stock_up_time?: number
  /** 2: sells to groups only */
  activity_state?: number
  promotion_group_activity?: { take_type?: number; is_show?: number; poster_url?: string } | null
}

/** A shop in the list of shops near the user. */
export interface LocalShopEntry extends LocalShopFacts {
  id: Id
  /** km */
  distance?: Id
  product?: { id: Id; category_id?: Id; pic?: string; name?: string; marketing_price?: Id }[]
}

/** A shop with its cart. */
export interface LocalShop extends LocalShopFacts {
  shoppingCart: LocalCartLine[]
  shoppingCartNum: number
  shoppingCartPrice: number
  timeDiscountSet: Record<string, TimeDiscount>
  discountList?: unknown[]
}

export interface BuyAgain {
  shopId?: Id
  cart?: LocalCartLine[]
}

// -------------------------------------------------------------------------------------------------- membership, search

export interface VipOrder {
  id: Id
  /** kind of the card */
  t_id: Id
  order_sn: string
  org_id?: number
  card_id?: string
  card_name?: string
  order_state?: number
  is_expiry?: unknown
  pay_time?: string
  expiry_date?: string
  /** fen */
  order_amount?: number
}

export interface VipEquity {
  id: Id
  equity_type?: number
  equity_name?: string
  equity_copy?: string
  /** worth in yuan */
  equity_price?: Id
  /** HTML: what it is, and its rules */
  equity_info?: string
  equity_rule?: string
  equity_icon?: string
  equity_img?: string
  jump_url?: string
  status?: number
  main_title?: string
  sub_title?: string
}

export interface VipCard {
  order_sn?: string
  /** 0 without an active card; missing while that is unknown */
  vip_card_state?: number
  card_name?: string
  sku_id?: Id
  save_money?: Id
  notices_list?: { user_name: string; last_time: string }[]
  /** yuan */
  member_disc_price?: Id
  member_price?: Id
  gift_name?: string
  vip_pet_coupon?: unknown
  tip_title?: string
  data?: VipEquity[]
}

export interface DailyTask {
  task_id: number
  task_name?: string
  icon?: string
  task_val?: number
  /** 0 to do, 1 reward waiting, 2 claimed */
  status: number
}

export interface HospitalResult {
  StoreInfo: {
    hospital_code: string
    hospital_avatar?: string
    name: string
    hospital_type?: number
    hospital_address?: string
    /** km */
    distance?: Id
    tags?: string
  }
}

export type SearchFilter = 'all' | 'local' | 'mall' | 'service' | 'hospital' | 'doctor'

/** What the user has subscribed to: 1 on, 2 off. */
export type NoticeStates = Record<'all' | 'integral' | 'user_level' | 'voucher' | 'queuing' | 'register', number>
