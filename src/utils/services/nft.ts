import { askForPair, askPlainly } from './endpoint'

/* Digital collectibles. */

export const loginApi = askPlainly('local', 'post', '/nft-api/digital/register')
export const getMyNftListApi = askPlainly('local', 'get', '/nft-api/digital/user_nft_list')
export const getNftSelect = askForPair('local', 'get', '/nft-api/digital/nft_select')
export const getNftPick = askForPair('local', 'post', '/nft-api/digital/nft_pick')
export const getNftCostSelect = askForPair('local', 'get', '/nft-api/digital/nft_cost_select')
export const getNftVenueList = askForPair('local', 'get', '/nft-api/digital/venue_list')
export const getNftVenueDetails = askForPair('local', 'get', '/nft-api/digital/venue_detail')
export const getNftVenueCollect = askForPair('local', 'post', '/nft-api/digital/venue_collect')
export const getNftVenueSubcribe = askForPair('local', 'get', '/nft-api/digital/venue_subcribe')
export const getNftCouponPick = askForPair('local', 'get', '/nft-api/digital/coupon_pick')
