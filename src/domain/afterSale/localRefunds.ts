import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import type { Id } from '@/utils/wire'

/* After-sale requests for orders of shops nearby, as their service sends them. Amounts are yuan. */

export interface LocalRefundGoods {
  image?: string
  product_name: string
  specs?: string
  number: number
  price: Id
  pay_price: Id
  /** above 0 a promotion applied */
  promotion_id?: Id
}

export interface LocalRefund {
  refund_sn: string
  order_sn: string
  /** 1 money back, 2 the goods go back as well */
  refundtype: Id
  status?: Id
  status_text?: string
  can_revoke?: Id
  /** the number of the parcel is awaited */
  need_express?: Id
  /** in a list */
  product?: LocalRefundGoods[] | null
  /** on its page */
  refund_product?: LocalRefundGoods[] | null
  /** seconds */
  remaining_time?: Id
  return_address?: { name?: string; phone?: string; address?: string } | null
  express_no?: string
  express_name?: string
  refund_amount?: Id
  refund_reason?: string
  refund_logs?: { title: string; desc?: string; time: string }[] | null
}

/** Who can bring goods back to a shop. */
export async function askLocalCarriers() {
  type Companies = { dataList?: { id: Id; company: string }[] | null }
  const { dataList } = await $http.local.get<Companies>($api.getAftersaleExpresscompanylist)
  return (dataList ?? []).map(({ id, company: name }) => ({ id, name }))
}

export const localRefundState = { IN_REVIEW: 1, CLOSED: 2, REFUNDED: 3, AWAITS_GOODS: 4, GOODS_SENT: 5 } as const
const { IN_REVIEW, REFUNDED, AWAITS_GOODS, GOODS_SENT } = localRefundState

/** The shop has to answer, or the buyer has to send the goods, within a time. */
export const hasDeadline = (status: number) => status === IN_REVIEW || status === AWAITS_GOODS

/** The goods are on their way back, or there. */
export const hasSentGoods = (status: number) => status === GOODS_SENT || status === REFUNDED

/** How the label of a request looks in a list. */
export function localRefundTone({ status }: Pick<LocalRefund, 'status'>) {
  if (Number(status) === AWAITS_GOODS) return 'due'
  return Number(status) === IN_REVIEW || Number(status) === GOODS_SENT ? 'going' : undefined
}
