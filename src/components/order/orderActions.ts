import { bus } from '@/platform/bus'
import { showModal, showToast } from '@/platform/feedback'
import { type Refusal } from '@/components/payment/PopDeposit.vue'
import { currentPage } from '@/platform/pages'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { askFor, readReply, tellRefusal } from '@/utils/askFor'
import {
  dueNow,
  isBalanceOpen,
  isBalanceStage,
  isDepositDue,
  type MallOrder,
  type MallVrOrder,
  type OrderRefund,
  payNumber,
  type PetInsurance,
} from '@/utils/mallOrders'
import { openPayment } from '@/utils/openPayment'
import { push } from '@/utils/router'

/* What can be done with an order of the mall, from its card in a list and from its own page. */

const HEALTH_CARD = 17

/** A button of an order's page. */
export interface ActionButton<Action extends string> {
  action: Action
  text: string
  isMain?: boolean
  /** shows, but cannot be used yet */
  isOff?: boolean
}
/** A button that stands only under its condition. */
export interface Offer<Action extends string> extends ActionButton<Action> {
  when: unknown
}

const refundTexts: Record<string, string | undefined> = { 1: '退款中', 2: '退款成功' }
/** What the way to an order's after-sale request is called; nothing without one. */
export const refundText = (refund?: OrderRefund | null) => (refund && refundTexts[refund.state]) || ''

/** Stored-value cards may pay an order that does not say otherwise. */
const isForCards = ({ can_pay_by_card }: Pick<MallOrder, 'can_pay_by_card'>) =>
  can_pay_by_card === undefined || Boolean(can_pay_by_card)

/**
 * Pays an order for goods. The rest of a presale has a page of its own, unless the mall says why it cannot be paid:
 * then it answers with that refusal.
 */
export async function payGoods(order: MallOrder, pay_sn = order.pay_sn): Promise<Refusal | undefined> {
  if (isBalanceStage(order)) return payBalance(order, pay_sn)
  await openPayment(
    {
      kind: Number(order.order_type) === HEALTH_CARD ? 'vip' : 'mall',
      orderSn: payNumber(order),
      paySn: pay_sn,
      orderId: order.order_id,
      yuan: dueNow(order),
      deposit: isDepositDue(order),
      isVrProduct: false,
      isPeriod: Boolean(order.cycle_info?.length),
      firstOrder: order.first_order,
    },
    { byCard: isForCards(order) },
  )
  return undefined
}

/**
 * Asks the mall whether the rest of a presale can be paid now. Answers with `true`, with the refusal that the page shows
 * and a way out of it, or with nothing when the user has been told already.
 */
export async function checkBalance(pay_sn: string): Promise<Refusal | true | undefined> {
  const page = currentPage()
  const [reason] = await readReply($http.mall.post($api.wx_xcx_pay, { pay_sn }, { hideError: true }))
  // whoever has left meanwhile no longer wants to pay
  if (currentPage() !== page) return undefined
  if (!reason) return true
  const refusal = (reason as Partial<MallReply<Refusal>>).datas
  if (refusal?.error && refusal.action) return refusal
  tellRefusal(reason)
  return undefined
}

async function payBalance(order: MallOrder, pay_sn: string) {
  if (!isBalanceOpen(order)) return undefined
  const check = await checkBalance(pay_sn)
  if (check !== true) return check
  const query = { pay_sn, order_sn: payNumber(order), order_id: order.order_id }
  push({ path: '/app/mall/page/depositRestPay', query })
  return undefined
}

/** Pays an order for a service or a card. */
export const payService = (order: MallVrOrder) =>
  openPayment(
    {
      kind: Number(order.order_type) === HEALTH_CARD ? 'vip' : 'mallVr',
      isVrProduct: true,
      orderSn: order.order_sn,
      orderId: order.order_id,
      yuan: order.order_amount,
      firstOrder: order.first_order,
    },
    { byCard: isForCards(order) },
  )

/** One parcel shows where it is; the parcels of an order that was split stand in a list. */
export const openLogistics = ({
  order_id,
  order_father,
  goods_image_url,
}: Pick<MallOrder, 'order_id' | 'order_father'> & { goods_image_url?: string }) =>
  order_father === '0'
    ? push({ path: '/app/mall/page/logistics', query: { order_id, goods_image_url } })
    : push({ path: '/app/mall/page/logistics-list', query: { order_id } })

/** Confirms that the goods have come, after a question. Answers whether the mall knows it now. */
export async function confirmReceipt(order_id: MallOrder['order_id']) {
  if ((await showModal({ title: '提示', content: '确定收到了货物吗?' })) !== 'confirm') return false
  if (!(await askFor($http.mall.post($api.order_receive, { order_id }, { hideError: true })))) return false
  bus.emit('OrderStatusChange')
  return true
}

/** Opens where the insurance that came with an order is claimed, or says why that is not possible yet. */
export function claimInsurance({ available, link, use_state }: PetInsurance) {
  if (available) push({ path: '/app/mall/page/insuranceList', query: { link: encodeURIComponent(link ?? '') } })
  else showToast(use_state ? '核销的门店不在活动范围内' : '到店核销后,方可领取赠险')
}
