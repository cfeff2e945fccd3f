import { newId, now, table, time, timeText } from '../core/state'
import { carriers } from './carriers'
import { type LocalOrder, localOrders } from './localOrders'
import type { LocalOrderLine } from '@/utils/localOrders'

/** A request to give the money for goods of a local order back. Amounts are yuan. */
export interface LocalRefund {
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
export interface LocalRefundGoods {
  sku_id: string
  image?: string
  product_name?: string
  specs?: string
  number: number
  price: number
  pay_price: number
  promotion_id: number
}

const texts: Record<LocalRefund['status'], [text: string, note: string, days: number]> = {
  1: ['等待商家审核', '申请已提交', 1],
  2: ['退款关闭', '申请已撤销', 0],
  3: ['退款成功', '款项已原路退回', 0],
  4: ['请寄回商品', '商家同意退货', 7],
  5: ['等待商家收货', '商品已寄出', 10],
}
/** How the order's own page writes the state. */
const stateOfOrder = { 1: 1, 2: 2, 3: 3, 4: 6, 5: 7 }

function write(refund: LocalRefund, status: LocalRefund['status'], at = time()) {
  const [status_text, desc, days] = texts[status]
  const until = days ? at.add(days, 'day').valueOf() : 0
  const refund_logs = [{ title: status_text, desc, time: timeText(at) }, ...refund.refund_logs]
  return Object.assign(refund, { status, status_text, until, refund_logs })
}

/** Sets the state of a request, and what its order shows of it. */
export function enterLocalRefund(refund: LocalRefund, status: LocalRefund['status']) {
  write(refund, status)
  const order = localOrders.find(({ orderListInfo }) => orderListInfo.orderNo === refund.order_sn)
  if (!order) return refund
  const { refund_sn: refundNo, refund_amount: refundMoney, refundtype } = refund
  const refundState = stateOfOrder[status]
  order.refundInfo = { refundNo, refundState, refundMoney }
  const kind = refundtype === 2 ? 12 : 11
  Object.assign(order.orderListInfo, { returnWay: kind, returnState: refundState, returnNo: refundNo })
  order.orderListInfo.is_apply_btn = order.orderListInfo.state === 30 && left(order).some(({ rest }) => rest > 0)
  return refund
}

export function approveLocalRefund(refund: LocalRefund) {
  const next = ({ 1: refund.refundtype === 2 ? 4 : 3, 5: 3 } as const)[refund.status as 1 | 5]
  if (next) enterLocalRefund(refund, next)
  return next !== undefined
}

/** All requests, after moving those on whose time for a decision has passed. */
export function currentLocalRefunds() {
  for (const refund of localRefunds) {
    if (!refund.until || refund.until > now()) continue
    if (refund.status === 4) enterLocalRefund(refund, 2)
    else approveLocalRefund(refund)
  }
  return localRefunds
}

const goodsOf = (line: LocalOrderLine, number: number): LocalRefundGoods => ({
  sku_id: String(Number(line.productId) * 100 + 1),
  image: line.productPic,
  product_name: line.productName,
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
    refund_product: [goodsOf(line!, 1)],
  }
  return [write(blank as unknown as LocalRefund, 1, time().subtract(3, 'hour'))]
})

const isOpen = ({ status }: LocalRefund) => status !== 2

/** Pieces of each line that can still go back. */
export function left({ orderListInfo }: LocalOrder) {
  const asked = localRefunds.filter(refund => refund.order_sn === orderListInfo.orderNo && isOpen(refund))
  return orderListInfo.productList.map((line, index) => {
    const key = String(index)
    const taken = asked
      .flatMap(({ refund_product }) => refund_product as (LocalRefundGoods & { line?: string })[])
      .filter(goods => (goods.line ?? '0') === key)
      .reduce((sum, { number }) => sum + number, 0)
    return { line, key, taken, rest: Math.max(0, Number(line.productCount) - taken) }
  })
}

/** What the buyer has paid for some pieces of a line, in fen, after all reductions of the order. */
export function worth({ orderListInfo, deliveryInfo }: LocalOrder, line: LocalOrderLine, count: number) {
  const full = orderListInfo.productList.reduce(
    (sum, own) => sum + Number(own.productActualPrice) * Number(own.productCount),
    0,
  )
  const paid = orderListInfo.totalMoney - deliveryInfo.freight
  return Math.round((Number(line.productActualPrice) * count * paid * 100) / (full || 1))
}

export function requestLocalRefund(
  order: LocalOrder,
  goods: { key: string; number: number }[],
  request: Pick<LocalRefund, 'refundtype' | 'refund_reason' | 'refund_amount'>,
) {
  const { productList, orderNo: order_sn } = order.orderListInfo
  const blank = {
    userId: order.userId,
    refund_sn: String(newId()),
    order_sn,
    ...request,
    express_no: '',
    express_name: '',
    refund_logs: [],
    refund_product: goods.map(({ key, number }) => {
      const line = productList[Number(key)]!
      return { ...goodsOf(line, number), pay_price: worth(order, line, 1) / 100, line: key }
    }),
  }
  const refund = blank as unknown as LocalRefund
  localRefunds.push(refund)
  return enterLocalRefund(refund, 1)
}

export const carrierOf = (id: unknown) => carriers.find(carrier => carrier.id === Number(id))
