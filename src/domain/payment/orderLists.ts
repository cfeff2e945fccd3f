import { bus } from '@/platform/bus'
import { pageBelow } from '@/platform/pages'
import { renewPrices } from '@/domain/goods/renewPrices'
import { useRootStore } from '@/store/root'
import { back, replace } from '@/utils/router'
import type { CheckstandQuery, PaymentListQuery } from './pageQueries'

/* Where an order stands that was paid, or is left unpaid. */

/** The fields of a payment page's query that decide in which list an order stands. */
export type Listed = Partial<
  Pick<CheckstandQuery, 'pageType' | 'pintuan' | 'isPeriod' | 'isVrProduct'> & Pick<PaymentListQuery, 'orderType'>
>

const isLocal = ({ pageType, orderType }: Listed) => pageType === 'shop' || orderType === 'shop'
/** Services and member cards stand in a list of their own. */
export const isVirtual = ({ pageType, isVrProduct }: Listed) =>
  isVrProduct === 'true' || pageType === 'mallVr' || pageType === 'vip'

export function ordersRoute(order: Listed) {
  if (order.pageType === 'appointment') return '/app/center/my-order'
  if (isLocal(order)) return '/app/mall/page/orderList?isvr=2'
  if (order.pintuan === 'true') return '/app/spellgroup/spellList'
  if (order.isPeriod === 'true') return '/app/center/period'
  return `/app/mall/page/orderList?isvr=${isVirtual(order) ? 1 : 0}`
}

/** Lists in which an order keeps its place when it is paid. */
const lists = ['app/center/my-order', 'app/center/period', 'app/spellgroup/spellList']
/** Its tabs are the states of the orders. */
const LIST_BY_STATE = 'app/mall/page/orderList'
const orderPages = ['app/local/order/orderDetail', 'app/mall/page/orderDetail', 'app/mall/page/orderDetailVr']

function backToOneOf(pages: string[], order: Listed) {
  if (pages.includes(pageBelow()?.route ?? '')) back()
  else replace(ordersRoute(order))
}

/** For the back button of a payment page: whoever came from their orders goes back there. */
export const leaveToOrders = (order: Listed) => backToOneOf([...lists, LIST_BY_STATE, ...orderPages], order)

/** After a payment was given up. The page of an order below may be that of an earlier one, which was bought again. */
export const leaveUnpaid = (order: Listed) => backToOneOf([...lists, LIST_BY_STATE], order)

/** For an order that is paid or closed now: the tab from which the user came may no longer show it. */
export const leaveSettled = (order: Listed) => backToOneOf(lists, order)

/** Lets pages forget or load an order again that is no longer as they know it. */
export function tellOrderChanged(order: Listed) {
  if (isLocal(order)) bus.emit('homeOderStatusChange')
  else bus.emit(isVirtual(order) ? 'VrOrderStatusChange' : 'OrderStatusChange')
}

/** Lets lists load again that the payment has changed: those of orders, and of goods for a new member or customer. */
export function tellOrderPaid(order: Listed) {
  tellOrderChanged(order)
  if (order.pageType === 'vip' || useRootStore().isNewPerson === 1) void renewPrices()
}
