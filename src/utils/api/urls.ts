/* Search. */

export const searchHospital = 'product-api/shop/search'
export const searchGoods = 'product-api/product/productsearch'
export const searchAll = 'product-api/index/search'
export const searchKeyword = 'product-api/index/queryword'
/**
 * Goes to customer-api, unlike the searches above. The missing leading slash is added when the
 * address is joined.
 */
export const createSearchHistory = 'customer-api/search/searchhistory/create'
