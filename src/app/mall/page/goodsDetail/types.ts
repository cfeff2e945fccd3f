import type { Id } from '@/utils/wire'

/** How the user came to a goods page, as read from its query. */
export interface GoodsEntry {
  goods_id: string
  /** the flash sale that the goods are looked at in */
  cid: string
  /** who recommended the goods */
  dis_id: string
  /** "live", "live_good_detail" or "mallCategory" */
  from_scene: string
  /** a live room, and the voucher that it gives */
  room_id: string
  live_coupon_id: string
  petKindof: string
  activity_type: string
  /** "vipOpenCard": a gift of the health card may be taken; "vipOpenCardOrder": it has been, with this order */
  type: 'vipOpenCard' | 'vipOpenCardOrder' | ''
  cardGiftId: string
  vipCardOrderSn: string
  consult_order_sn: string
}

/** What the user has tapped in the chooser: a value of an option, or related goods in place of these. */
export type SpecTap = { num: Id; pre: Id } | { goods_id: Id; goods_spec: string }

/** What the chooser was opened for: to put into the cart, to buy, or to look and decide then. */
export type SheetPurpose = 'car' | 'buy' | ''
