import type { Id } from '@/utils/wire'

/** A coupon that belongs to a welfare entry. What `status` means differs by the panel that shows it. */
export interface WelfareCoupon {
  coupon_id?: Id
  coupon_name?: string
  status?: number
  /** valid for so many days from the claim; without them between fixed dates */
  voucher_days?: number
  voucher_start_date_text?: string
  voucher_end_date_text?: string
  /** yuan */
  voucher_t_price?: Id
  voucher_t_limit?: Id
  /** 1 for the whole mall */
  applicable_scope?: number
  equity_id?: Id
}

/** Something that a health card or a growth level gives. */
export interface CardWelfare {
  type: number
  state?: number
  name?: string
  url?: Id
  equity_receive_icon?: string
  equity_copy?: string
  store_vouchers?: WelfareCoupon[] | null
  coupon_list?: WelfareCoupon[] | null
}

/** Texts of coupons that can no longer be claimed, by their status. */
export const closedTexts: Record<number, string | undefined> = { 3: '已失效', 4: '已过期', 5: '已抢光' }

/** Kinds of welfare by their number. */
export const kinds = {
  mallVouchers: 1,
  levelCoupons: 2,
  points: 3,
  giftBag: 4,
  homeDoctor: 6,
  storeDiscounts: 7,
  insurance: 10,
  healthFund: 12,
} as const

const insuranceCaptions = ['去领取', '投保中', '去看看', '重新投保', '已失效']

/** The text of an entry's button; empty for entries without one. */
export function captionOf({ type, state = -1 }: CardWelfare) {
  if (type === kinds.points) return '去兑换'
  if (type === kinds.healthFund) return '去使用'
  if (type === kinds.insurance) return insuranceCaptions[state] ?? ''
  if (type === kinds.homeDoctor && state === 0) return '去激活'
  return ['待领取', '查看', '已过期'][state] ?? ''
}

/** The panel in which the coupons of an entry are claimed. */
export const panelOf = ({ type }: CardWelfare) =>
  (({ 1: 'coupons', 2: 'voucher', 5: 'medical', 7: 'discount', 8: 'medical', 9: 'medical', 11: 'medical' }) as const)[
    type
  ]
export const couponsOf = ({ type, store_vouchers, coupon_list }: CardWelfare) =>
  (type === kinds.mallVouchers ? store_vouchers : coupon_list) ?? []

/** Entries of a level show only if the level has coupons. */
export const isShown = (entry: CardWelfare) =>
  couponsOf(entry).length > 0 || (entry.type !== kinds.mallVouchers && entry.type !== kinds.levelCoupons)

/** Until when a coupon of the hospitals can be used. */
export function validity({ voucher_days = 0, voucher_start_date_text, voucher_end_date_text }: WelfareCoupon) {
  if (voucher_days > 0) return `领取之日起${voucher_days}天内有效`
  return [voucher_start_date_text, voucher_end_date_text].filter(Boolean).join('-')
}
