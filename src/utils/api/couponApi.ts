/* Coupons. */

export const getCouponByCdkey = '/couponapi/consumer/coupon/usercoupon/cdkey-exchange'
/**
 * This path is also the beginning of getCouponByPhone's, so a text search for it finds both.
 */
export const getCoupon = '/couponapi/consumer/coupon/usercoupon/receive'
export const getCoupnInfo = '/couponapi/consumer/coupon/detail'
export const showHospital = '/couponapi/consumer/coupon/hospital-list'
/**
 * Lies on the delivery branch, like getCouponByDelivery, while showHospital lies on the coupon
 * branch.
 */
export const showCodeHospital = '/couponapi/consumer/delivery/apply-hospital'
export const getCouponList = '/couponapi/consumer/coupon/list'
export const getCouponByDelivery = '/couponapi/consumer/delivery/detail'
export const getCouponByPhone = '/couponapi/consumer/coupon/usercoupon/receive-detail'
export const getMealHospital = '/couponapi/consumer/other/za-insurance-hospitals'
