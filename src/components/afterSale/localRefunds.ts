import { showModal, showToast } from '@/platform/feedback'
import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { askFor } from '@/utils/askFor'
import { sendParcel } from './sendRequest'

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

/** Withdraws a request after the user confirmed it. The user has been told when the answer is "done" or "refused". */
export async function withdraw(refund_order_sn: string) {
  const question = { title: '提示', content: '确定要撤销吗？', confirmColor: '#ECA624' }
  if ((await showModal(question)) !== 'confirm') return undefined
  const wish = { operation_user: useRootStore().userinfo.wechatMobile, refund_order_sn }
  const reply = await askFor($http.local.post<Reply>($api.aftersaleRefundCancel, wish, { hideError: true }))
  if (!reply) return 'refused'
  showToast('已撤销')
  return 'done'
}

/** Who can bring goods back to a shop. */
export async function askLocalCarriers() {
  type Companies = { dataList?: { id: Id; company: string }[] | null }
  const { dataList } = await $http.local.get<Companies>($api.getAftersaleExpresscompanylist)
  return (dataList ?? []).map(({ id, company: name }) => ({ id, name }))
}

/** As `sendParcel`. */
export function sendLocalShipment(
  { order_sn: order_id, refund_sn }: Pick<LocalRefund, 'order_sn' | 'refund_sn'>,
  { carrier, number: express_no }: { carrier: Id; number: string },
) {
  const shipment = { express_company_id: Number(carrier), express_info: '', express_no, order_id, refund_sn }
  return sendParcel($http.local.post($api.aftersaleExpressinfoupdate, shipment, { hideError: true }), '操作成功')
}
