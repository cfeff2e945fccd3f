import type { PaymentOrder } from '@/components/payment/openPayment'
import type { PaymentListQuery } from '@/domain/payment/pageQueries'

/** The order that the cashier was opened for, as the checkstand wants it. */
export function orderOf(query: Partial<PaymentListQuery>) {
  const { pageType, orderType = 'mall', order_sn = '', pay_sn, order_amount = '', insurance_policy_number } = query
  return {
    kind: pageType ?? orderType,
    /** whole fen; 0 if the address holds no number */
    fen: parseInt(order_amount) || 0,
    orderSn: order_sn,
    paySn: pay_sn,
    pintuan: query.pintuan === 'true',
    isPeriod: query.isPeriod === 'true',
    isVrProduct: query.isVrProduct === 'true',
    deposit: query.deposit === 'true',
    insurancePolicyNumber: insurance_policy_number,
  } satisfies PaymentOrder
}
