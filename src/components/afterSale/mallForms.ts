import { $conf } from '@/config/subscribe'
import type { Id } from '@/store/types'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { askFor } from '@/utils/askFor'
import { registerNotices } from '@/utils/orderNotices'
import { quiet, type Reason, withOther } from './mallRefunds'

/* Requests for the money of goods from the mall. */

export interface MallRefundForm {
  /** id of the reason */
  reason?: string
  message: string
  pictures: string[]
}

export interface RefundOrder {
  order_id: Id
  order_sn: string
  store_name?: string
  /** 2: sold in a live stream, which needs no explanation */
  is_live?: Id
  real_pay_amount?: string
  allow_refund_amount?: string
  cycle_num?: Id
  cycle_price?: string
  goods_list?: RefundLine[]
}
export interface RefundLine {
  rec_id: Id
  goods_name: string
  goods_image_url?: string
  image_url?: string
  goods_spec?: string
  goods_price: string
  goods_num: Id
  goods_pay_price?: string
}

interface LineForm {
  order?: RefundOrder
  goods?: RefundLine
  reason_list?: Reason[] | null
}

/** The form for one line, as `useLoad` takes it. */
export function readLineForm(wanted: { order_id?: string; order_goods_id?: string; type?: string }) {
  return [
    () => $http.mall.get<MallReply<LineForm>>($api.refundGoodsInfo, wanted, quiet),
    ({ datas: { order, goods, reason_list } }: MallReply<LineForm>) =>
      order && goods && { order, goods, reasons: withOther(reason_list ?? []) },
  ] as const
}

/** What is missing before a request can be sent. */
export function refundProblem({ reason, message }: MallRefundForm, { needsReason = false, isLive = false }) {
  if (needsReason && !reason) return '请选择退货原因'
  return isLive || message.trim() ? undefined : '请填写退款/退货说明'
}

/** Pictures go as a list, and each under a name of its own. */
const numbered = (pictures: string[]) =>
  Object.fromEntries(pictures.map((url, index) => [`refund_pic${index + 1}`, url]))

interface LineRefund {
  order: RefundOrder
  goods: RefundLine
  form: MallRefundForm
  refund_type: 1 | 2
}

/** Asks for the money of one line. Answers whether the mall has the request. */
export async function sendLineRefund({ order, goods, form, refund_type }: LineRefund) {
  await registerNotices($conf.templateId.spellReturn, order.order_sn)
  const wish = {
    order_id: order.order_id,
    order_goods_id: goods.rec_id,
    refund_amount: goods.goods_pay_price,
    goods_num: goods.goods_num,
    reason_id: form.reason,
    buyer_message: form.message,
    refund_type,
    refund_pic: form.pictures,
    ...numbered(form.pictures),
  }
  return Boolean(await askFor($http.mall.post<MallReply>($api.refundGoods, wish, { hideError: true })))
}
