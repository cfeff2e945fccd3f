import type { MallOrder } from '@/domain/order/mallOrders'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'

/* In which ways an order can be paid: always by Alipay and WeChat Pay, and some by stored-value cards too. */

/** Stored-value cards can pay an order unless the mall says otherwise. */
export const canPayByCard = ({ can_pay_by_card }: Pick<MallOrder, 'can_pay_by_card'>) =>
  can_pay_by_card === undefined || Boolean(can_pay_by_card)

/** Who takes an order's money: "01" the mall, "02" the local delivery. */
export type OrderSource = '01' | '02' | '03'

interface PayMethodsQuery {
  /** fen; a fraction is cut off */
  pay_money: number | string
  order_source: OrderSource
  /** shop of a local order */
  finance_code?: string
}

interface PayMethods {
  code?: number | string
  data?: { is_jump_cashier?: boolean; pay_type?: number | string }
}

/** Asks how an order may be paid. Never rejects: a failure is the answer, which then names no way to pay. */
export function getOrderPayMethods({ pay_money, order_source, finance_code = '' }: PayMethodsQuery) {
  const query = { financeCode: finance_code, orderSource: order_source, payMoney: Math.trunc(Number(pay_money)) || 0 }
  return $http.scrm
    .get<PayMethods>($api.getOrderPayMethods, query, { hideError: true })
    .catch((failure: PayMethods) => failure)
}
