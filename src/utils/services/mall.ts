/*
 * Binds goods, cart and `vr` requests to the `mall` client, and the two channel lookups to
 * `local`. Functions made with `askForPair` resolve to a pair and never reject, while those made
 * with `ask` reject on failure and need a `catch`. No reply type is set here, so callers name the
 * one they read.
 */
import { $api } from '@/utils/api'
import { ask, askForPair } from './endpoint'

/* Goods, channels and orders of the mall. */

export const getTagClassGoods = askForPair('mall', 'get', $api.getTagClassGoods)
export const getChanneCateApi = askForPair('local', 'get', $api.getChanneCateApi)
/**
 * Rejects on failure, unlike the channel call above, so the two need different error handling.
 */
export const getChannelListByCateApi = ask('local', 'get', $api.getChannelListByCateApi)
/** Callers name the page themselves: `act` "goods", `op` "goods_detail". */
export const getGoodsDetail = askForPair('mall', 'get', $api.goods_detail)
/**
 * `act` and `op` are already in the path, so callers pass just the other parameters.
 */
export const getGoodsListApi = askForPair('mall', 'get', '/index.php?act=goods&op=getGoodsList')
export const getSnapshotApi = askForPair('mall', 'get', '/index.php?act=goods&op=snapshot')
export const getHospitalCodeApi = askForPair('mall', 'post', '/index.php?act=distribute&op=get_hospital_code')

/** `goods_ids` is the goods' id and the quantity, joined by "|". */
export const addCartApi = ask('mall', 'post', '/index.php?act=member_cart&op=cart_add')
export const queryBuyMallOrderAgainApi = ask('mall', 'post', '/index.php?act=member_cart&op=buy_again')

export const getVrOrderListApi = ask('mall', 'post', $api.order_list_vr)
export const getIsVrCardBuyer = ask('mall', 'post', '/index.php?act=member_vr_order&op=cardVerify')
export const getVrRefundListApi = ask('mall', 'get', '/index.php?act=member_vr_refund&op=list')
export const getVrRefundDetailApi = ask('mall', 'get', '/index.php?act=member_vr_refund&op=detail')
export const cancelVrRefundApi = ask('mall', 'get', '/index.php?act=member_vr_refund&op=cancel')
