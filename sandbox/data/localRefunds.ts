import type { LocalRefund as SentRefund, LocalRefundGoods as SentGoods } from '@/domain/afterSale/localRefunds'
import type { LocalOrderLine } from '../../src/domain/localShop/localOrders'
import { table, time, timeText } from '../core/state'
import { localOrders } from './localOrders'

/** A request to give the money for goods of a local order back. Amounts are yuan. */
export interface LocalRefund extends SentRefund {
  userId: string
  refund_sn: string
  order_sn: string
  /** 1 money back, 2 the goods go back as well */
  refundtype: 1 | 2
  /** 1 the shop reviews, 2 closed, 3 money is back, 4 the buyer sends, 5 the shop receives */
  status: 1 | 2 | 3 | 4 | 5
  status_text: string
  /** when the time of its state is over, in ms */
  until: number
  express_no: string
  express_name: string
  refund_amount: number
  refund_reason: string
  refund_logs: { title: string; desc: string; time: string }[]
  refund_product: LocalRefundGoods[]
}
export interface LocalRefundGoods extends SentGoods {
  sku_id: string
  /** place of its line in the order, the first unless it is named */
  line?: string
}

const texts: Record<LocalRefund['status'], [text: string, note: string, days: number]> = {
  1: ['等待商家审核', '申请已提交', 1],
  2: ['退款关闭', '申请已撤销', 0],
  3: ['退款成功', '款项已原路退回', 0],
  4: ['请寄回商品', '商家同意退货', 7],
  5: ['等待商家收货', '商品已寄出', 10],
}
/** Sets the state of a request. */
export function writeLocalRefund(refund: LocalRefund, status: LocalRefund['status'], at = time()) {
  const [status_text, desc, days] = texts[status]
  const until = days ? at.add(days, 'day').valueOf() : 0
  const refund_logs = [{ title: status_text, desc, time: timeText(at) }, ...refund.refund_logs]
  return Object.assign(refund, { status, status_text, until, refund_logs })
}

export const localRefundGoods = (line: LocalOrderLine, number: number): LocalRefundGoods => ({
  sku_id: String(Number(line.productId) * 100 + 1),
  image: line.productPic,
  product_name: line.productName ?? '',
  specs: line.productSpecifica,
  number,
  price: Number(line.productPrice),
  pay_price: Number(line.productActualPrice),
  promotion_id: Number(line.promotionId ?? 0),
})

export const localRefunds = table<LocalRefund>('localRefunds', () => {
  const order = localOrders.find(({ orderListInfo }) => orderListInfo.orderNo === '9910007')!
  const [line] = order.orderListInfo.productList
  const blank = {
    userId: order.userId,
    refund_sn: '9920001',
    order_sn: '9910007',
    refundtype: 1,
    express_no: '',
    express_name: '',
    refund_amount: Number(line!.productActualPrice),
    refund_reason: '商家错送、漏送',
    refund_logs: [],
    refund_product: [localRefundGoods(line!, 1)],
  }
  return [writeLocalRefund(blank as unknown as LocalRefund, 1, time().subtract(3, 'hour'))]
})
