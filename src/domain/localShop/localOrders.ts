import type { Id } from '@/utils/wire'

/* Orders that a shop nearby delivers, as its service sends them. Amounts are yuan. */

export interface LocalOrderLine {
  productId: Id
  productCount: Id
  productName?: string
  /** the first of its pictures, or all with commas between them */
  productPic?: string
  /** values with commas between them */
  productSpecifica?: string
  productPrice?: Id
  /** above 0: a promotion applied, and `productActualPrice` was paid */
  promotionId?: Id
  productActualPrice?: Id
  is_prescribed_drug?: unknown
  /** the combination that this line was split from */
  parentProductId?: Id
  /** what a combination consists of */
  childProductList?: LocalOrderLine[]
  verifyCodeList?: { verifyCode: string; verifyStatus: Id; verifyCodeExpiryDate: string }[]

  /* the names that a line of the cart has for the same */
  name?: string
  pic?: string
  price?: Id
  num?: Id
}

export interface LocalOrderItem {
  orderId: Id
  orderNo: string
  /** the shop's finance code */
  shopId: string
  shopName?: string
  state: Id
  totalMoney: Id
  productList: LocalOrderLine[]
  /** vouchers, which are redeemed in the shop */
  is_virtual?: unknown
  /** the after-sale request of the order: 11 and 12 end with `returnState` 3 */
  returnWay?: Id
  returnState?: Id
  returnNo?: string
}

interface StateTexts {
  stateText: string
  /** over the rider on the map */
  riderStateText?: string
}

const stateTexts: Record<string, string | undefined> = {
  0: '全部订单',
  10: '待付款',
  11: '订单已取消',
  20: '已付款',
  21: '订单已取消',
  22: '待商家接单',
  23: '商家已接单',
  24: '骑手已接单',
  25: '骑手配送中',
  26: '商家配送中',
  27: '商家已接单',
  28: '备货已完成，待买家自提',
  29: '商家已接单，备货中',
  30: '订单已完成',
  31: '拆单中',
  32: '拆单失败',
  33: '待核销',
  34: '待骑手接单',
  50: '待发货 ',
  51: '已发货 ',
}
const riderTexts: Record<string, string | undefined> = { 24: '已接单', 25: '正在配送中' }

/** The state of a local order in words; a state without words is not shown. */
export function jugmentType(code: Id): StateTexts {
  return { stateText: stateTexts[code] ?? '', riderStateText: riderTexts[code] }
}

/** To be paid, or to be fetched at the shop. */
const DUE = [10, 28, 33]
/** Cancelled, completed or failed. */
const OVER = [11, 21, 30, 32]
/** How the label of a state looks. */
export function localOrderTone(state: Id) {
  if (DUE.includes(Number(state))) return 'due'
  return OVER.includes(Number(state)) ? undefined : 'going'
}

/** One order as its page reads it. Amounts are yuan. */
export interface LocalOrderDetail {
  /** left of the present state, when it has a time limit */
  remainSeconds?: number
  orderListInfo: LocalOrderItem & {
    createDateTime?: string
    /** the reduction */
    privilege?: Id
    shop_address?: string
    shopMobile?: string
    payMode?: Id
    remarks?: string
    is_apply_btn?: unknown
    enable_cancel?: unknown
    no_display_after_payment?: unknown
    consult_order_sn?: string
    group_info?: GroupInfo | null
  }
  deliveryInfo: {
    /** 1 by post, 2 a rider, 3 fetched by the buyer, 4 the shop itself */
    deliveryType?: Id
    deliveryTypeName?: string
    deliveryTime?: string
    freight?: Id
    latitude?: Id
    longitude?: Id
    shopLatitude?: Id
    shopLongitude?: Id
    receiveraddress?: string
    receivername?: string
    receivermobile?: string
    receiverstate?: string
    pickupStationName?: string
    pickupStationAddress?: string
    express?: Parcel[] | null
    /** the first one first */
    nodes?: { message: string; createTime: string }[] | null
    deliveryId?: string
    deliveryOrderId?: string
    deliveryServiceCode?: string
  }
  refundInfo?: { refundNo?: string; refundState: Id; refundMoney: Id } | null
  refundProductList?: { refundCount: Id }[] | null
}

/** A parcel of the order. */
export interface Parcel {
  express_no: string
  express_name: string
  num?: Id
}

/** The group of neighbours in which the order was made. */
interface GroupInfo {
  group_id: Id
  /** 0 running, 1 succeeded, else failed */
  group_status: number
  deliver_days?: string
  /** 1 the leader takes the goods for all */
  final_take_type?: number
  receiver_address?: string
  receiver_name?: string
  receiver_mobile?: string
  group_address?: string
  group_name?: string
  group_mobile?: string
}

export const codesOf = ({ productList }: { productList: LocalOrderLine[] }) =>
  productList.flatMap(({ verifyCodeList }) =>
    (verifyCodeList ?? []).map((code, index) => ({ ...code, number: index + 1 })),
  )

export const isPosted = ({ deliveryInfo }: LocalOrderDetail) => Number(deliveryInfo.deliveryType) === 1

export const isPickup = ({ deliveryInfo }: LocalOrderDetail) => Number(deliveryInfo.deliveryType) === 3

/** The goods are being packed for a pickup, or wait for it in the shop. */
export const waitsInShop = ({ orderListInfo }: LocalOrderDetail) => [28, 29].includes(Number(orderListInfo.state))

export const isWithRider = ({ orderListInfo }: LocalOrderDetail) => [24, 25].includes(Number(orderListInfo.state))

/** Cancelled or completed, so that the buyer may order the same again. */
export const isOver = ({ orderListInfo }: LocalOrderDetail) => [11, 21, 30].includes(Number(orderListInfo.state))
