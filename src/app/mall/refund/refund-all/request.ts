import { registerNotices } from '@/components/order/orderNotices'
import { $conf } from '@/config/subscribe'
import { getLineForm, type MallRefundForm, type RefundLine, type RefundOrder } from '@/components/afterSale/mallForms'
import type { Reason } from '@/domain/afterSale/mallRefunds'
import type { PageQuery } from '@/platform/pages'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { demand, readReply } from '@/utils/askFor'

/** Values of `periodHead`: the rest of a purchase in periods, or one line of it. */
const ALL_PERIODS = '1'
export const ONE_LINE = '2'

interface RefundForm {
  order: RefundOrder
  lines: RefundLine[]
  /** yuan that the mall gives back */
  amount?: string
  reasons: Reason[]
  /** the request that is being changed */
  saved?: MallRefundForm
}

interface Saved {
  buyer_message?: string
  refund_pic?: { pic: string }[] | null
  reason_id?: string
  reason_list?: Reason[] | null
}

export async function getRefundForm(query: PageQuery): Promise<RefundForm | undefined> {
  const { orderId, order_goods_id, periodHead, returnId } = query
  const wanted = { order_id: orderId, type: returnId ? 'edit' : '' }
  if (periodHead === ONE_LINE) {
    const form = await getLineForm({ ...wanted, order_goods_id })
    return form && { order: form.order, lines: [form.goods], amount: form.goods.goods_pay_price, reasons: form.reasons }
  }
  if (periodHead === ALL_PERIODS) {
    type Reply = MallReply<{ order?: RefundOrder; goods_list?: RefundLine[] }>
    const { datas } = await demand($http.mall.get<Reply>($api.getPeriodRefundAllList, wanted, { hideError: true }))
    const { order, goods_list = [] } = datas
    return order && { order, lines: goods_list.slice(0, 1), amount: order.allow_refund_amount, reasons: [] }
  }
  type Reply = MallReply<{ order_info?: RefundOrder; reason_info?: Saved | null }>
  const { datas } = await demand($http.mall.get<Reply>($api.member_order, wanted, { hideError: true }))
  const { order_info: order, reason_info: saved } = datas
  if (!order) return undefined
  return {
    order,
    lines: order.goods_list ?? [],
    amount: order.real_pay_amount,
    reasons: saved?.reason_list ?? [],
    saved: saved ? savedForm(saved) : undefined,
  }
}

const savedForm = ({ reason_id, buyer_message, refund_pic }: Saved): MallRefundForm => ({
  reason: reason_id,
  message: buyer_message ?? '',
  pictures: (refund_pic ?? []).map(({ pic }) => pic),
})

export async function sendOrderRefund({ order, form }: { order: RefundOrder; form: MallRefundForm }) {
  await registerNotices($conf.templateId.spellReturn, order.order_sn)
  const { reason: reason_id = '', message: buyer_message, pictures: refund_pic } = form
  const wish = {
    order_id: order.order_id,
    order_goods_id: '',
    refund_amount: '',
    goods_num: '',
    refund_type: '',
    reason_id,
    buyer_message,
    refund_pic,
  }
  return $http.mall.post<MallReply>($api.refundAll, wish, { hideError: true })
}

interface Edited {
  query: PageQuery
  form: MallRefundForm
  reasons: Reason[]
}
export function editRefund({ query, form, reasons }: Edited) {
  const { reason: reason_id = '', message: buyer_message, pictures: refund_pic } = form
  const wish = {
    order_id: query.orderId,
    refund_id: query.returnId,
    reason_id,
    reason_info: reasons.find(reason => reason.reason_id === reason_id)?.reason_info ?? '',
    buyer_message,
    refund_pic,
  }
  return $http.mall.post<MallReply>($api.refundEdit, wish, { hideError: true })
}

const textOf = ({ reason, message, pictures }: MallRefundForm) => [reason ?? '', message.trim(), ...pictures].join('\n')

/** Whether a request that was changed already stands as in the form. */
export async function isSaved(query: PageQuery, form: MallRefundForm) {
  const [, found] = await readReply(getRefundForm(query))
  return Boolean(found?.saved) && textOf(found!.saved!) === textOf(form)
}
