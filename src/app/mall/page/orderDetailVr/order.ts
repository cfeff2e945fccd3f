import { type ActionButton, type Offer, refundText } from '@/components/order/orderActions'
import type { MallVrOrder, OrderRefund } from '@/utils/mallOrders'
import { kvSub } from '@/utils/money'

/* What the page of a service order works out from its record. */

const HOME_DOCTOR = '18'
const HEALTH_CARD = '17'
const isOf = (type: string, { order_type }: Pick<MallVrOrder, 'order_type'>) => String(order_type) === type
export const isHomeDoctor = (order: Pick<MallVrOrder, 'order_type'>) => isOf(HOME_DOCTOR, order)
export const isHealthCard = (order: Pick<MallVrOrder, 'order_type'>) => isOf(HEALTH_CARD, order)

const stateTexts: Record<string, string | undefined> = {
  待付款: '买家未付款',
  已支付: '买家已付款',
  已完成: '交易成功',
  已取消: '交易关闭',
}

/** A paid order whose codes can neither be used nor refunded any more is being refunded. */
const isRefunding = ({ state_desc, code_list, if_refund }: MallVrOrder) => {
  const codes = code_list ?? []
  const isFree =
    codes.length > 0 &&
    !codes.some(({ vr_code_desc }) => ['退款审核中', '退款已完成'].includes(vr_code_desc)) &&
    codes.some(({ vr_state }) => String(vr_state) === '0')
  return state_desc === '已支付' && !isFree && !if_refund
}
export const stateText = (order: MallVrOrder) =>
  `${stateTexts[order.state_desc] ?? order.state_desc}${isRefunding(order) ? ' (退款中)' : ''}`

/** "6608 0000 12": easier to read out. */
export const formatCode = (code: string) => code.replace(/\s/g, '').replace(/(.{4})(?=.)/g, '$1 ')

/** What the goods cost before the voucher. */
export const goodsTotal = ({ order_amount, voucher_price }: Pick<MallVrOrder, 'order_amount' | 'voucher_price'>) =>
  kvSub(order_amount, -(Number(voucher_price) || 0)).toFixed(2)

export type ServiceAction = 'insurance' | 'cancel' | 'pay' | 'refund' | 'refundState' | 'again'

/** What can be done with the order, in the order of its buttons. */
export function actionsOf(order: MallVrOrder, refund?: OrderRefund | null): ActionButton<ServiceAction>[] {
  const isUnpaid = order.state_desc === '待付款'
  const canRefund = order.if_resend && order.payment_name !== 'pointpay'
  const isDone = ['已完成', '已取消'].includes(order.state_desc)
  const buttons: Offer<ServiceAction>[] = [
    { when: isUnpaid, action: 'cancel', text: '取消订单' },
    { when: canRefund, action: 'refund', text: '申请退款' },
    { when: refundText(refund), action: 'refundState', text: refundText(refund) },
    { when: isDone && !isHomeDoctor(order), action: 'again', text: '再次购买' },
    { when: order.pet_insurance?.link, action: 'insurance', text: '赠险领取' },
    { when: isUnpaid, action: 'pay', text: '付款', isMain: true },
  ]
  return buttons.filter(({ when }) => when)
}
