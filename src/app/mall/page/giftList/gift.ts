import type { Id } from '@/utils/wire'

/** The order of a gift that came with another order. */
export interface GiftOrder {
  order_id: Id
  order_sn: string
  store_name: string
  state_desc: string
  goods_id: Id
  goods_name: string
  goods_image?: string
  goods_image_url?: string
  goods_spec?: string
  goods_num: Id
  add_time: string
  /** when the insurance was taken out */
  safe_time?: string
}
