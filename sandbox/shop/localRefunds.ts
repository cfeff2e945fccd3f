import type { LocalOrderLine } from '../../src/domain/localShop/localOrders'
import { asTimePasses, newId, now } from '../core/state'
import { CANCELLED, COMPLETED, type LocalOrder, localOrders, TO_PAY } from '../data/localOrders'
import { localRefundGoods, type LocalRefund, localRefunds, writeLocalRefund } from '../data/localRefunds'
import { giveBack, leftOf } from '../payments'
import { countInGroup, endLocalOrder, isInShop, moveLocalOrder, piecesLeft, restock } from './localOrders'

/* Money of local orders that goes back: who asks for it, who agrees, and what becomes of the order. */

/** How the order's own page writes the state. */
const stateOfOrder = { 1: 1, 2: 2, 3: 3, 4: 6, 5: 7 }

/** Sets the state of a request, and what its order shows of it. */
export function enterLocalRefund(refund: LocalRefund, status: LocalRefund['status']) {
  writeLocalRefund(refund, status)
  const order = orderOf(refund)
  const { refund_sn: refundNo, refund_amount: refundMoney, refundtype } = refund
  const refundState = stateOfOrder[status]
  order.refundInfo = { refundNo, refundState, refundMoney }
  const kind = refundtype === 2 ? 12 : 11
  Object.assign(order.orderListInfo, { returnWay: kind, returnState: refundState, returnNo: refundNo })
  order.orderListInfo.is_apply_btn =
    order.orderListInfo.state === COMPLETED && piecesLeft(order).some(({ rest }) => rest > 0)
  return refund
}
const orderOf = ({ order_sn }: LocalRefund) =>
  localOrders.find(({ orderListInfo }) => orderListInfo.orderNo === order_sn)!

/** The money is back. An order that has nothing left before it was sent ends; used codes complete it. */
function payBack(refund: LocalRefund) {
  const order = orderOf(refund)
  enterLocalRefund(refund, 3)
  giveBack(refund.order_sn, Math.round(refund.refund_amount * 100))
  countInGroup(order)
  if (!isInShop(order)) return
  const lines = order.orderListInfo.productList
  for (const { line = '0', number } of refund.refund_product) {
    restock(order, lines[Number(line)]!, number)
    const unused = lines[Number(line)]!.verifyCodeList?.filter(({ verifyStatus }) => !Number(verifyStatus)) ?? []
    for (const code of unused.slice(0, number)) code.verifyStatus = '2'
  }
  if (piecesLeft(order).some(({ rest }) => rest > 0)) return
  const isPartlyUsed = lines.some(({ verifyCodeList }) => verifyCodeList?.some(code => Number(code.verifyStatus) === 1))
  if (isPartlyUsed) moveLocalOrder(order)
  else endLocalOrder(order)
}

/** The next step of the shop; false while it is the buyer's turn, and at the end. */
export function approveLocalRefund(refund: LocalRefund) {
  if (refund.status === 1 && refund.refundtype === 2) enterLocalRefund(refund, 4)
  else if (refund.status === 1 || refund.status === 5) payBack(refund)
  else return false
  return true
}

// what nobody decides in time is granted; who does not send the goods keeps them
asTimePasses(() => {
  for (const refund of localRefunds) {
    if (!refund.until || refund.until > now()) continue
    if (refund.status === 4) enterLocalRefund(refund, 2)
    else approveLocalRefund(refund)
  }
})

/** What the buyer has paid for some pieces of a line, in fen, after all reductions of the order. */
export function worth({ orderListInfo, deliveryInfo }: LocalOrder, line: LocalOrderLine, count: number) {
  const full = orderListInfo.productList.reduce(
    (sum, own) => sum + Number(own.productActualPrice) * Number(own.productCount),
    0,
  )
  const paid = orderListInfo.totalMoney - deliveryInfo.freight
  return Math.round((Number(line.productActualPrice) * count * paid * 100) / (full || 1))
}

/** Fen that can be asked back. The postage can as long as the goods are in the shop. */
export function mostOf(order: LocalOrder) {
  const { orderNo, state } = order.orderListInfo
  if (state === TO_PAY || state === CANCELLED) return 0
  const asked = localRefunds
    .filter(({ order_sn, status }) => order_sn === orderNo && status !== 2 && status !== 3)
    .reduce((sum, { refund_amount }) => sum + Math.round(refund_amount * 100), 0)
  const postage = isInShop(order) ? 0 : Math.round(order.deliveryInfo.freight * 100)
  return Math.max(0, leftOf(orderNo) - asked - postage)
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
      return { ...localRefundGoods(line, number), pay_price: worth(order, line, 1) / 100, line: key }
    }),
  }
  const refund = blank as unknown as LocalRefund
  localRefunds.push(refund)
  return enterLocalRefund(refund, 1)
}
