import { usePagedList } from '@/hooks/usePagedList'
import { useRootStore } from '@/store/root'
import { demand } from '@/utils/askFor'
import {
  type CouponState,
  getCouponListApi,
  getMyVoucherApi,
  type MallVoucher,
  type StoreCoupon,
} from '@/utils/services/coupons'

/** 1 for vouchers of the mall, 2 for coupons of the hospitals. */
export type CouponKind = 1 | 2
export const VOUCHERS = 1
export const STORE_COUPONS = 2

const SIZE = 10
const USABLE = 1

/** The key of a coupon, so that opened terms stay with their coupon when a new one is listed before it. */
export const keyOf = (coupon: MallVoucher | StoreCoupon) =>
  'couponCode' in coupon ? coupon.couponCode : coupon.voucher_id

/** The user's coupons of the kind and in the state that the page shows; `shown` is read at every load. */
export function useCoupons(shown: () => { kind: CouponKind; state: CouponState }) {
  async function load(page: number) {
    const { kind, state } = shown()
    if (kind === VOUCHERS) {
      const size = state === USABLE ? 15 : SIZE
      const { datas, page_total: pages } = await demand(getMyVoucherApi(size, { voucher_state: state, curpage: page }))
      return { rows: datas?.voucher_list, pages }
    }
    const telephone = Number(useRootStore().userinfo.wechatMobile) || 0
    const { data } = await demand(getCouponListApi({ page, size: SIZE, telephone, status: state }))
    return { rows: data?.list, total: data?.total }
  }
  return usePagedList<MallVoucher | StoreCoupon>(load, { key: coupon => keyOf(coupon) ?? coupon })
}
