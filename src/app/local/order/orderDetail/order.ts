import type { Id } from '@/utils/wire'
import type { LocalOrderItem, LocalOrderLine } from '@/domain/localShop/localOrders'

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

/** An order as its service sends it: old ones have gaps. */
export const readOrder = ({ orderListInfo, deliveryInfo, ...rest }: Partial<LocalOrderDetail>) =>
  orderListInfo && {
    ...rest,
    orderListInfo: { ...orderListInfo, productList: orderListInfo.productList ?? [] },
    deliveryInfo: deliveryInfo ?? {},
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

export type LocalAction = 'cancel' | 'toPay' | 'apply' | 'confirm'

export const actionTexts: Record<LocalAction, string> = {
  cancel: '取消订单',
  toPay: '立即支付',
  apply: '申请退款',
  confirm: '确认收货',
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
/** Questions about posted goods go to the customer service, all others to the shop. */
export const asksService = (order: LocalOrderDetail) => isPosted(order) && !waitsInShop(order)

const REFUND_CLOSED = 2
/** paid back or failed */
const REFUND_OVER = [3, 8]
/** The buyer can cancel when the shop has not accepted the order until this many seconds before its time is up. */
const LAST_SECONDS = 180

/** What the buyer can do in each state, unless a rule below forbids it. */
const usualActions: Record<number, LocalAction[] | undefined> = {
  10: ['cancel', 'toPay'],
  20: ['cancel'],
  24: ['apply'],
  25: ['apply', 'confirm'],
  26: ['apply', 'confirm'],
  27: ['apply'],
  28: ['apply', 'confirm'],
  29: ['apply'],
  33: ['apply'],
  50: ['cancel'],
  51: ['apply', 'confirm'],
}

function allowed(order: LocalOrderDetail, seconds: number): LocalAction[] {
  const { orderListInfo, deliveryInfo, refundInfo, refundProductList, remainSeconds = 0 } = order
  const state = Number(orderListInfo.state)
  const refund = refundInfo ? Number(refundInfo.refundState) : undefined
  const isClosed = refund === REFUND_CLOSED
  const usual = usualActions[state] ?? []
  switch (state) {
    case 22: {
      // groups and stations give the shop no time limit; any other order without time left has waited in vain
      const hasLimit = remainSeconds > 0 || !(orderListInfo.group_info || deliveryInfo.pickupStationName)
      const isLate = hasLimit && seconds <= LAST_SECONDS
      const canCancel = isLate || (deliveryInfo.pickupStationName && orderListInfo.enable_cancel)
      return canCancel && !isClosed ? ['cancel'] : []
    }
    case 23:
      return seconds > 0 || isClosed ? [] : ['apply']
    case 24:
    case 25:
    case 26:
      return isClosed ? [] : usual
    case 28:
    case 29:
    case 33:
      return usual
    case 30: {
      // the time in which goods can be given back still runs
      if (seconds > 0 && !refundInfo) return orderListInfo.is_virtual ? [] : ['apply']
      const isOpen = orderListInfo.is_apply_btn || codesOf(orderListInfo).some(code => !Number(code.verifyStatus))
      return isOpen && !isClosed ? ['apply'] : []
    }
    case 27:
      return refundInfo?.refundNo && !REFUND_OVER.includes(refund!) ? [] : usual
  }
  if (refund !== undefined && !isClosed && !(REFUND_OVER.includes(refund) && refundProductList)) return []
  return state === 50 && isPosted(order) ? [] : usual
}

/** What the buyer can do now; `seconds` are left of the state's time. */
export const actionsOf = (order: LocalOrderDetail, seconds: number) =>
  allowed(order, seconds).filter(
    action => !order.orderListInfo.no_display_after_payment || !['cancel', 'apply'].includes(action),
  )

const refundTexts: Record<number, string | undefined> = {
  1: '退款中',
  2: '退款关闭',
  3: '退款成功',
  6: '退款中',
  7: '退款中',
  8: '退款失败',
}
export const refundText = (state: Id) => refundTexts[Number(state)] ?? ''

const payModes: Record<string, string | undefined> = {
  1: '支付宝',
  2: '微信',
  3: '美团',
  4: '其他',
  5: '饿了么',
  6: '京东支付',
  8: '储值卡',
}
export const payModeText = (mode?: Id) => payModes[String(mode)] ?? ''

/** The history of the order, the latest step first. */
export const stepsOf = ({ deliveryInfo }: LocalOrderDetail) =>
  (deliveryInfo.nodes ?? [])
    .filter(({ message }) => message !== '调度中')
    .map(({ message, createTime }) => ({
      title: message === '商家终审完成自动发起退款申请' ? '退款成功' : message,
      time: createTime,
    }))
    .reverse()

/** Where the rider is: the service sends a JSON text with millionths of a degree. */
export function riderPlace(text?: string | null) {
  try {
    const { lat, lng } = JSON.parse(text ?? '') as { lat?: unknown; lng?: unknown }
    const [latitude, longitude] = [Number(lat) / 1e6, Number(lng) / 1e6]
    return latitude && longitude ? { latitude, longitude } : undefined
  } catch {
    return undefined
  }
}
