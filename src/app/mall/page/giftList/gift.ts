import type { Id } from '@/store/types'

/** An order that came as a gift with another one. */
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
  /** since when an insurance holds */
  safe_time?: string
}
