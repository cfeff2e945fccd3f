import { type LocalOrderDetail, codesOf, isPosted } from './localOrders'

/* When an order of a shop nearby may be cancelled, paid, refunded and confirmed. */

export type LocalAction = 'cancel' | 'toPay' | 'apply' | 'confirm'

export const actionTexts: Record<LocalAction, string> = {
  cancel: '取消订单',
  toPay: '立即支付',
  apply: '申请退款',
  confirm: '确认收货',
}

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
export const localOrderActions = (order: LocalOrderDetail, seconds: number) =>
  allowed(order, seconds).filter(
    action => !order.orderListInfo.no_display_after_payment || !['cancel', 'apply'].includes(action),
  )
