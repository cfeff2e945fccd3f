import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type MallReply, type Reply, type RequestOptions } from '@/utils/appRequest'
import type { HosInfo } from './hospitals'
import { ask } from './endpoint'

/* Vouchers of the mall, and coupons that are redeemed in the hospitals. */

export interface MallVoucher {
  voucher_id?: Id
  voucher_t_id: Id
  /** 1 for the whole mall, else for some goods */
  voucher_t_type?: Id
  voucher_title?: string
  /** yuan */
  voucher_price?: Id
  voucher_limit?: Id
  voucher_start_date_text?: string
  voucher_end_date_text?: string
  voucher_desc_text?: string[] | null
}

export interface StoreCoupon {
  couponCode: string
  /** 1 a discount, else an amount in yuan */
  templateType?: Id
  templateValue?: Id
  coupon_name?: string
  templateName?: string
  /* texts to be shown as they are */
  minConsumption?: string
  maxDiscoun?: string
  validDate?: string
  applyHospital?: string
}

export interface StoreCouponDetail {
  couponCode: string
  templateName?: string
  category?: string
  useCondition?: string
  validTime?: string
  notice?: string
}

/** Coupons that are given away under a number. */
export interface CouponDelivery {
  /** missing where there is nothing to take */
  deliveryId?: Id
  templateType?: Id
  templateValue?: Id
  discounts?: string
  receiveFrequent?: string
  applyHospital?: { msg?: string } | null
  periodValidityBeginTime?: string
  periodValidityEndTime?: string
  /** "0" keeps it from being shared */
  isAllowShare?: string
}

/** 1 can be used, 2 was used, 3 ran out. */
export type CouponState = 1 | 2 | 3

interface VoucherPage extends MallReply<{ voucher_list?: MallVoucher[] | null }> {
  /** counts pages */
  page_total?: number
}
export const getMyVoucherApi = (size: number, query: { voucher_state: CouponState; curpage: number }) =>
  $http.mall.post<VoucherPage>(`${$api.getMyVoucher}&page=${size}`, query)

type CouponPage = Reply<{ list?: StoreCoupon[] | null; total?: number } | null>
export const getCouponListApi = ask<CouponPage>('order', 'get', $api.getCouponList)

export const getCouponInfoApi = ask<Reply<StoreCouponDetail | null>>('coupon', 'get', $api.getCoupnInfo)
export const getCouponDeliveryApi = ask<Reply<CouponDelivery | null>>('coupon', 'get', $api.getCouponByDelivery)
export const receiveCouponApi = ask<Reply>('coupon', 'post', $api.getCoupon)
export const exchangeCouponCodeApi = ask<Reply>('coupon', 'post', $api.getCouponByCdkey)

export const getCaptchaKeyApi = ask<MallReply<{ codekey?: string }>>('mall', 'get', $api.getSnCodeKey)
export const exchangeVoucherCodeApi = ask<MallReply>('mall', 'post', $api.getVoucherByCode)

/** Where a coupon can be used, by the page that asks: a coupon, a delivery, or a package of the insurance. */
const hospitalLists: Record<string, string | undefined> = {
  newpets: $api.showCodeHospital,
  mealhos: $api.getMealHospital,
}
export const getCouponHospitalsApi = (kind: string, query: object, options?: RequestOptions) =>
  $http.coupon.get<Reply<{ list?: HosInfo[] | null } | null>>(hospitalLists[kind] ?? $api.showHospital, query, options)
