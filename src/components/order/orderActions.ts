import { openPayment } from '@/components/payment/openPayment'
import { actionableRefusal, type Refusal } from '@/components/payment/refusal'
import { dueTogether, payNumber, unpaidOf } from '@/domain/order/amounts'
import type { MallOrder, MallOrderGroup, MallVrOrder, PetInsurance } from '@/domain/order/mallOrders'
import { isBalanceOpen, isBalanceStage, isDepositDue } from '@/domain/order/presale'
import { canPayByCard } from '@/domain/payment/payMethods'
import { bus } from '@/platform/bus'
import { showModal, showToast } from '@/platform/feedback'
import { currentPage, pageBelow } from '@/platform/pages'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { askFor, demand, readReply, tellRefusal } from '@/utils/askFor'
import { yuanText } from '@/utils/money'
import { back, push } from '@/utils/router'
import { isGroupBuy, isHealthCard, isSplit } from '@/domain/order/orderTypes'

/* The actions of a mall order, for its card in a list and for its own page. */

/** How payment knows an order of a group that buys together; both kinds of orders have this form there. */
const groupOrder = (order: Pick<MallOrder | MallVrOrder, 'order_sn' | 'pin_order_sn' | 'order_amount'>) => {
  const number = order.pin_order_sn || order.order_sn
  return { kind: 'mall', orderSn: number, orderId: number, yuan: order.order_amount, pintuan: true } as const
}

type PaidTogether = Pick<MallOrderGroup, 'pay_sn' | 'order_list'>

/**
 * Opens the payment of an order for goods, or the page for the balance of a presale. Returns the mall's refusal if the
 * balance cannot be paid now.
 *
 * One payment settles all orders of its number, so its amount is the sum of what is due for them, which the user is told
 * before; `paidTogether` holds the orders of this number.
 */
export async function payGoods(
  order: MallOrder,
  { pay_sn, order_list: paidTogether }: PaidTogether,
): Promise<Refusal | undefined> {
  if (isBalanceStage(order)) return payBalance(order, pay_sn)
  if (isGroupBuy(order)) {
    await openPayment({ ...groupOrder(order), isVrProduct: false })
    return undefined
  }
  const sum = dueTogether(paidTogether)
  if (unpaidOf(paidTogether).length > 1) {
    const content = `与同时提交的其他订单一起支付，共￥${yuanText(sum)}`
    if ((await showModal({ content, confirmText: '去支付' })) !== 'confirm') return undefined
  }
  await openPayment(
    {
      kind: isHealthCard(order) ? 'vip' : 'mall',
      orderSn: payNumber(order),
      paySn: pay_sn,
      orderId: order.order_id,
      yuan: sum,
      deposit: isDepositDue(order),
      isVrProduct: false,
      isPeriod: Boolean(order.cycle_info?.length),
      firstOrder: order.first_order,
    },
    { byCard: paidTogether.every(canPayByCard) },
  )
  return undefined
}

/** The orders that are paid with this one, for a page that knows only this one. Rejects if the mall cannot say. */
export async function findPaidTogether(order: MallOrder, pay_sn: string): Promise<PaidTogether> {
  const size = 50
  for (let page = 1; ; page++) {
    const call = $http.mall.post<MallReply<{ order_group_list?: MallOrderGroup[] } | null>>(
      `${$api.order_list}&page=${size}&curpage=${page}`,
      { state_type: 'state_new' },
      { hideError: true },
    )
    const reply = await demand(call)
    const group = reply.datas?.order_group_list?.find(({ pay_sn: number }) => number === pay_sn)
    if (group) return group
    if (!reply.hasmore) return { pay_sn, order_list: [order] }
  }
}

/**
 * Asks the mall whether the balance of a presale can be paid now. Returns true, the refusal that the page has to show, or
 * nothing if a toast has shown the reason already.
 */
export async function checkBalance(pay_sn: string): Promise<Refusal | true | undefined> {
  const page = currentPage()
  const [reason] = await readReply($http.mall.post($api.wx_xcx_pay, { pay_sn }, { hideError: true }))
  // the user has left the page and no longer wants to pay
  if (currentPage() !== page) return undefined
  if (!reason) return true
  const refusal = actionableRefusal(reason)
  if (refusal) return refusal
  tellRefusal(reason)
  return undefined
}

async function payBalance(order: MallOrder, pay_sn: string) {
  if (!isBalanceOpen(order)) return undefined
  const check = await checkBalance(pay_sn)
  // lists still show it as unpaid
  if (!check) bus.emit('OrderStatusChange')
  if (check !== true) return check
  const query = { pay_sn, order_sn: payNumber(order), order_id: order.order_id }
  push({ path: '/app/mall/page/depositRestPay', query })
  return undefined
}

/** Pays an order for a service or a card. */
export const payService = (order: MallVrOrder) =>
  openPayment(
    isGroupBuy(order)
      ? { ...groupOrder(order), isVrProduct: true }
      : {
          kind: isHealthCard(order) ? 'vip' : 'mallVr',
          isVrProduct: true,
          orderSn: order.order_sn,
          orderId: order.order_id,
          yuan: order.order_amount,
          firstOrder: order.first_order,
        },
    { byCard: canPayByCard(order) },
  )

/** Opens the tracking of an order, or the list of its parcels if it was split. The picture stands above the tracking. */
export function openLogistics(order: Pick<MallOrder, 'order_id' | 'order_father'>, goods_image_url?: string) {
  const { order_id } = order
  if (isSplit(order)) push({ path: '/app/mall/page/logistics-list', query: { order_id } })
  else push({ path: '/app/mall/page/logistics', query: { order_id, goods_image_url } })
}

/** Opens an after-sale request, or returns to its page if the order was opened from there. */
export function openAfterSale(route: string, key: 'returnid' | 'refund_sn', id?: Id) {
  const below = pageBelow()
  if (below?.route === route && below.query[key] === String(id)) back()
  else push({ path: `/${route}`, query: { [key]: id } })
}

/**
 * Asks the user whether the goods have arrived and confirms it to the mall. Returns whether it was confirmed; if not,
 * `check` loads the order's true state.
 */
export async function confirmReceipt(order_id: MallOrder['order_id'], check: () => unknown) {
  if ((await showModal({ title: '提示', content: '确定收到了货物吗?' })) !== 'confirm') return false
  if (!(await askFor($http.mall.post($api.order_receive, { order_id }, { hideError: true }), check))) return false
  bus.emit('OrderStatusChange')
  return true
}

/** Opens the page that claims the insurance of an order, or shows why it cannot be claimed yet. */
export function claimInsurance({ available, link, use_state }: PetInsurance) {
  if (available) push({ path: '/app/mall/page/insuranceList', query: { link: encodeURIComponent(link ?? '') } })
  else showToast(use_state ? '核销的门店不在活动范围内' : '到店核销后,方可领取赠险')
}
