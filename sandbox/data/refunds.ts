import type { MallRefund, ServiceRefund as SentServiceRefund } from '@/domain/afterSale/mallRefunds'
import { table, time, timeText } from '../core/state'
import { findSku, fullName, pictureOf } from './goods'
import { goodsOrders } from './orders'
import { LIN } from './users'

/** The reasons for a return that a buyer can choose from. */
export const refundReasons = ['不想要了', '拍错了，重新拍', '商品与描述不符', '质量问题', '收到商品破损'].map(
  (reason_info, index) => ({ reason_id: String(index + 1), reason_info }),
)

/** An after-sale request for delivered goods, as lists and its page read it. Amounts are yuan texts. */
export interface Refund extends MallRefund {
  userId: string
  refund_id: number
  refund_sn: string
  order_id: number
  order_sn: string
  order_state: number
  /** 1: the main order of a purchase in periods */
  is_head: number
  /** 1 money back, 2 the goods go back as well */
  refund_type: 1 | 2
  return_type: 1 | 2
  refund_amount: string
  reason_info: string
  buyer_message: string
  pic_list: string[]
  store_name: string
  goods: { goods_image: string; goods_name: string; goods_num: number }[]
  goods_list: { rec_id: number; goods_id: number; goods_img_360: string; goods_name: string }[]
  /** how the goods go back */
  express_name: string
  invoice_no: string

  /** 10 the store reviews, 11 the buyer sends, 12 the store receives, 20 money on its way, 30 refunded, 51 closed */
  state: number
  state_text: string
  state_tips: string
  /** seconds; 0 without a limit */
  state_deadline: number
  steps: { title: string; time: string }[]
  seller_state: string
  /** "2" agreed */
  seller_state_v: string
  seller_message: string
  admin_state: string
  /** 1: the buyer can still take the request back */
  admin_state_v: number
  admin_message: string
  /** 1 with the buyer, 2 sent back */
  goods_state_v: number
}

const texts: Record<number, [text: string, tips: string, days?: number]> = {
  10: ['等待商家审核', '', 2],
  11: ['请寄回商品', '', 7],
  12: ['等待商家确认收货', '', 10],
  20: ['平台退款中', '款项将在1至3个工作日内原路退回'],
  30: ['退款成功', '款项已原路退回'],
  51: ['退款关闭', '本次申请已关闭'],
}

const platformStates: Record<number, string | undefined> = { 20: '待处理', 30: '已完成' }

/** Sets the state of a request and all fields that depend on it. */
export function enterRefund(refund: Refund, state: number, at = time()) {
  const [state_text, state_tips, days] = texts[state]!
  const agreed = state > 10 && state !== 51
  Object.assign(refund, {
    state,
    state_text,
    state_tips,
    state_deadline: days ? at.add(days, 'day').unix() : 0,
    steps: [{ title: state_text, time: timeText(at) }, ...refund.steps],
    seller_state: agreed ? '同意' : '',
    seller_state_v: agreed ? '2' : '1',
    seller_message: agreed ? '同意，给您带来不便请谅解' : '',
    admin_state: platformStates[state] ?? '',
    admin_state_v: state < 12 ? 1 : 2,
    admin_message: state === 30 ? '已退款' : '',
    goods_state_v: refund.refund_type === 2 && state > 11 && state !== 51 ? 2 : 1,
  } satisfies Partial<Refund>)
  return refund
}

function refund(id: number, order: number, state: number, type: Refund['refund_type'], skuId: number): Refund {
  const sku = findSku(skuId)!
  const [picture, name] = [pictureOf(sku), fullName(sku)]
  const asked = time().subtract(26, 'hour')
  const isSent = type === 2 && state > 11 && state !== 51
  const { amount } = goodsOrders.find(({ order_id }) => order_id === order)!
  const blank = {
    userId: LIN,
    refund_id: id,
    refund_sn: `7000000000${id}`,
    order_id: order,
    order_sn: `600000000000${order}`,
    order_state: type === 1 ? 20 : 40,
    is_head: 0,
    refund_type: type,
    return_type: type,
    // the postage goes back as long as nothing was sent
    refund_amount: ((type === 1 ? amount : sku.price) / 100).toFixed(2),
    reason_info: type === 1 ? '不想要了' : '商品与描述不符',
    buyer_message: type === 1 ? '拍错了，麻烦取消' : '颜色和图片差得有点多',
    pic_list: type === 1 ? [] : [picture],
    store_name: 'Tavro商城',
    goods: [{ goods_image: picture, goods_name: name, goods_num: 1 }],
    goods_list: [{ rec_id: order * 10, goods_id: sku.id, goods_img_360: picture, goods_name: name }],
    express_name: isSent ? '云雀快递' : '',
    invoice_no: isSent ? `YX26${id}` : '',
    steps: state === 10 ? [] : [{ title: '提交申请', time: timeText(asked) }],
  }
  return enterRefund(blank as unknown as Refund, state, state === 10 ? asked : asked.add(1, 'hour'))
}

export const refunds = table<Refund>('refunds', () => [
  refund(8101, 5111, 10, 1, 243101),
  refund(8102, 5112, 11, 2, 243401),
  refund(8103, 5113, 12, 2, 241101),
  refund(8104, 5114, 20, 1, 212201),
  refund(8105, 5115, 30, 1, 211901),
  refund(8106, 5116, 51, 2, 242701),
])

/** A request to give the money for a service back. Amounts are yuan texts. */
export interface ServiceRefund extends SentServiceRefund {
  userId: string
  refund_sn: string
  order_id: number
  order_sn: string
  /** 1 under review, 2 agreed, 3 refused, 4 taken back */
  state: 1 | 2 | 3 | 4
  state_text: string
  buyer_message: string
  refund_amount: string
  admin_state_text: string
  admin_message: string
  steps: { title: string; desc: string; time: string }[]
  /** seconds; 0 without a limit */
  state_deadline: number
  goods_id: number
  goods_name: string
  goods_image: string
  goods_num: number
  store_name: string
  express_name: string
  invoice_no: string
}

const verdicts = ['', '待审核', '审核通过', '审核拒绝', '已取消']

/** Sets the state of a request and all fields that depend on it. */
export function enterServiceRefund(refund: ServiceRefund, state: ServiceRefund['state'], at = time()) {
  const message = { 1: '', 2: '款项将原路退回', 3: '兑换码已使用，不能退款', 4: '' }[state]
  return Object.assign(refund, {
    state,
    state_text: verdicts[state]!,
    admin_state_text: verdicts[state]!,
    admin_message: message,
    state_deadline: state === 1 ? at.add(4, 'day').unix() : 0,
    steps: [{ title: verdicts[state]!, desc: message, time: timeText(at) }, ...refund.steps],
  })
}

function serviceRefund(id: number, order: number, state: ServiceRefund['state'], skuId: number): ServiceRefund {
  const sku = findSku(skuId)!
  const blank = {
    userId: LIN,
    refund_sn: `7100000000${id}`,
    order_id: order,
    order_sn: `9000000000${order}`,
    buyer_message: '取消订单,全部退款',
    refund_amount: (sku.price / 100).toFixed(2),
    steps: [],
    goods_id: sku.id,
    goods_name: fullName(sku),
    goods_image: pictureOf(sku),
    goods_num: 1,
    store_name: 'Tavro商城',
    express_name: '',
    invoice_no: '',
  }
  return enterServiceRefund(blank as unknown as ServiceRefund, state, time().subtract(20, 'hour'))
}

export const serviceRefunds = table<ServiceRefund>('serviceRefunds', () => [
  serviceRefund(8201, 4111, 1, 252101),
  serviceRefund(8202, 4112, 2, 251501),
  serviceRefund(8203, 4102, 3, 252601),
  serviceRefund(8204, 4101, 4, 251601),
])
