import type { VipCard, VipOrder } from '@/store/types'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from './endpoint'

/* The paid health card and what its holders can buy. */

export const getVipOrderListApi = askForPair<Reply<VipOrder[] | null>>('local', 'get', '/customer-api/vip/order/list')
export const getVipCardList = askForPair('local', 'get', '/customer-api/vip/card/list')
export const getVipCardInfoApi = askForPair<Reply<VipCard | null>>('local', 'get', '/customer-api/vip/card/info')
export const getVipGiftList = askForPair('local', 'get', '/customer-api/vip/gift/list')
export const getVipGiftInfo = askForPair('local', 'get', '/customer-api/vip/gift/info')
export const getVipCardWelfareListApi = askForPair('local', 'get', '/customer-api/vip/card/welfare_list')
export const getTavroGoodsListApi = askForPair('local', 'get', '/product-api/product/tavro-goods/list')
export const getShopCateListApi = askForPair('local', 'get', '/product-api/product/shop-cate/list')
export const getShopCateListClassifyApi = askForPair('local', 'get', '/product-api/product/shop-cate/list-by-classify')
export const getShopGoodsListApi = askForPair('local', 'get', '/product-api/product/shop-goods/list')
export const cardNew = askForPair('local', 'post', '/order-api/card/new')
export const cardNewNyCode = askForPair('local', 'post', '/order-api/card/new-by-code')
export const querySignIdApi = askForPair('local', 'get', '/order-api/card/query-sign-id')
export const equityReceive = askForPair('local', 'post', '/order-api/card/equity-receive')
/** Insurance goods. The mall is asked without the user's key unless the caller wants it. */
export const getGoodsList = askForPair('mall', 'get', '/index.php?act=goods&op=insurance_goods_list', { auth: false })
export const setBuyStep3 = askForPair('mall', 'post', '/index.php?act=member_vr_buy&op=buy_step3')
export const setVipRefund = askForPair('local', 'post', '/customer-api/vip/vr-refund/create')
export const bindPet = askForPair('online', 'post', '/user-api/pack/sign/pet/bind')
