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

/** Pages that show orders: a user who came from one of them goes back to it. */
const orderPages = [
  'app/center/my-order',
  'app/local/order/orderDetail',
  'app/mall/page/orderList',
  'app/center/period',
  'app/spellgroup/spellList',
  'app/mall/page/orderDetail',
  'app/mall/page/orderDetailVr',
]

/** Leaves a payment page for the order, which can be paid later there. */
export function leaveToOrders(order: Listed) {
  if (orderPages.includes(pageBelow()?.route ?? '')) back()
  else replace(ordersRoute(order))
}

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
