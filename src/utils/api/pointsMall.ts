/* The points mall. */

export const integralStoreGoods = '/mall/integral-store/goods'
export const integralStoreGoodsDetail = '/mall/integral-store/goods/detail'
export const integralStoreOrders = '/mall/integral-store/orders'
/**
 * The points come from customer-api, while the other paths here start with /mall.
 */
export const getPoints = '/customer-api/user/get-member-integral'
/**
 * The same path as integralStoreOrders: if the address moves, both constants have to change
 * together.
 */
export const integralOrderList = '/mall/integral-store/orders'
export const integralOrderDetail = '/mall/integral-store/order/detail'
export const getintegralOrderLogistics = '/mall/integral-store/order/delivery-details'
export const integralOrderConfirm = '/mall/integral-store/order/confirm-receipt'
export const mall_points = '/mall/integral/list'
