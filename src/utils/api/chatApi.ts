/* Actions within a consultation chat. */

export const consultOrderEvaluate = '/user-api/order/evaluate/create'
export const userAddCartStatistical = '/user-api/user/user-add-cart'
export const userConfirmApplayCard = '/user-api/consult/confirm/apply-card'
/**
 * Lies under `/user-api/prescription`, unlike the neighbouring paths under `/user-api/consult`.
 */
export const prescriptionApplyCardList = '/user-api/prescription/apply-card/list'
export const getRecommendedgoodsDetail = '/user-api/consult/recommend-goods-detail'
/**
 * Differs from the detail path above only in its ending, `-list` for `-detail`.
 */
export const getRecommendedgoods = '/user-api/consult/recommend-goods-list'
