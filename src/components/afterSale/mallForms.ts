import { registerNotices } from '@/components/order/orderNotices'
import { $conf } from '@/config/subscribe'
import { type Reason, withOther } from '@/domain/afterSale/mallRefunds'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import { demand } from '@/utils/askFor'

/* Requests for the money of goods from the mall. */

/** The page that lists them. */
export const MALL_REQUESTS = '/app/mall/refund/list'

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
  /** 6: a combination of goods at a price of its own */
  promotion_type?: Id
  goods_pay_price?: string
}

type LineReply = MallReply<{ order?: RefundOrder; goods?: RefundLine; reason_list?: Reason[] | null }>

/** What the form for one line shows. Throws when the mall does not have it. */
export async function getLineForm(wanted: { order_id?: string; order_goods_id?: string; type?: string }) {
  const { datas } = await demand($http.mall.get<LineReply>($api.refundGoodsInfo, wanted, { hideError: true }))
  const { order, goods, reason_list } = datas
  return order && goods && { order, goods, reasons: withOther(reason_list ?? []) }
}

/** What is missing before a request can be sent. */
export function validateRefund({ reason, message }: MallRefundForm, { needsReason = false, isLive = false }) {
  if (needsReason && !reason) return '请选择退货原因'
  return isLive || message.trim() ? undefined : '请填写退款/退货说明'
}

/** The mall wants the pictures one by one too, beside the list: `refund_pic1`, `refund_pic2`. */
const numberedPictures = (pictures: string[]) =>
  Object.fromEntries(pictures.map((url, index) => [`refund_pic${index + 1}`, url]))

interface LineRefund {
  order: RefundOrder
  goods: RefundLine
  form: MallRefundForm
  refund_type: 1 | 2
}

/** Asks for the money of one line. */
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
    ...numberedPictures(form.pictures),
  }
  return $http.mall.post<MallReply>($api.refundGoods, wish, { hideError: true })
}
