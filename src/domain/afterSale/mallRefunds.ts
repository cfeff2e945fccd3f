import { $api } from '@/utils/api'
import { $http, type MallReply } from '@/utils/appRequest'
import type { Id } from '@/utils/wire'

/* After-sale requests of the mall, as its service sends them. Amounts are yuan texts. */

export interface RefundGoods {
  goods_name: string
  goods_image?: string
  goods_img_360?: string
  goods_num?: Id
}

/** For goods that were delivered, or were to be. */
export interface MallRefund {
  refund_id: Id
  refund_sn: string
  order_id: Id
  order_sn: string
  order_state?: Id
  /** 1: the main order of a purchase in periods */
  is_head?: Id
  /** 1 money back, 2 the goods go back as well */
  refund_type: Id
  return_type?: Id
  refund_amount: string
  reason_info?: string
  express_name?: string
  invoice_no?: string
  seller_state?: string
  /** "2" agreed */
  seller_state_v?: Id
  seller_message?: string
  admin_state?: string
  /** 1: can still be taken back */
  admin_state_v?: Id
  admin_message?: string
  /** 1 with the buyer, 2 sent back */
  goods_state_v?: Id
  state: Id
  state_text?: string
  state_tips?: string
  /** a time as services write it; 0 or nothing without a limit */
  state_deadline?: Id
  steps?: { title: string; time: string }[] | null
  goods?: RefundGoods[] | null
  goods_list?: (RefundGoods & { rec_id: Id })[] | null
  goods_num?: Id
  goods_name?: string
  goods_img_360?: string
  store_name?: string
}

/** For a service or a card. */
export interface ServiceRefund {
  refund_sn: string
  order_id: Id
  order_sn: string
  /** 1 under review, 2 agreed, 3 refused, 4 taken back */
  state: Id
  state_text?: string
  buyer_message?: string
  refund_amount: string
  admin_state_text?: string
  admin_message?: string
  steps?: { title: string; desc?: string; time: string }[] | null
  state_deadline?: Id
  goods_name: string
  goods_image?: string
  goods_num: Id
  store_name?: string
  express_name?: string
  invoice_no?: string
}

/** The buyer has to send the goods. */
const AWAITS_GOODS = 11
/** Refunded, refused or taken back. */
const OVER = [30, 31, 51]
/** How the label of a request looks. */
export function refundTone({ state }: Pick<MallRefund, 'state'>) {
  if (Number(state) === AWAITS_GOODS) return 'due'
  return OVER.includes(Number(state)) ? undefined : 'going'
}

export interface Reason {
  reason_id: string
  reason_info: string
}
/** The mall sends five reasons at most; a list of five gets one more for everything else. */
export const withOther = (reasons: Reason[] = []) =>
  reasons.length === 5 ? [...reasons, { reason_id: '0', reason_info: '其他' }] : reasons

export const cancelRefund = (refund_id: Id, order_id: Id) =>
  $http.mall.post<MallReply>($api.refundCancel, { refund_id, order_id }, { hideError: true })

interface Carrier {
  express_id: Id
  express_name: string
}
/** Who can bring goods back to the store. */
export async function askCarriers(return_id: Id) {
  type Answer = MallReply<{ express_list?: Carrier[] | null }>
  const { datas } = await $http.mall.get<Answer>($api.getReturnInitInfo, { return_id })
  return (datas.express_list ?? []).map(({ express_id: id, express_name: name }) => ({ id, name }))
}
