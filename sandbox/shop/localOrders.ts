import type { LocalOrderLine } from '../../src/domain/localShop/localOrders'
import { asTimePasses, newId, now, timeText } from '../core/state'
import {
  type CommunityGroup,
  countPaid,
  DELIVERY_DAYS,
  findGroup,
  groupState,
  joinGroup,
  secondsLeft,
} from '../data/communityGroups'
import { findSku } from '../data/goods'
import {
  CANCELLED,
  COMPLETED,
  type LocalDelivery,
  localLine,
  type LocalOrder,
  localOrder,
  localOrders,
  parcelsOf,
  stepTexts,
  TO_PAY,
  TO_REDEEM,
  wayOf,
} from '../data/localOrders'
import { type LocalRefundGoods, localRefunds, writeLocalRefund } from '../data/localRefunds'
import { findShop, type Shop, shopStock, takeDiscounted } from '../data/shops'
import { type User, users } from '../data/users'
import { giveBack, leftOf, offerPayables } from '../payments'
import type { LocalSum } from './localPrices'
import { isRequestOpen } from './requests'

/* Orders that shops nearby deliver, and what becomes of them. */

interface Placing {
  delivery: LocalDelivery
  until: number
  /** fen */
  fee: number
  /** the order as the app has sent it */
  sent: Record<string, unknown>
  station?: { name: string; address: string }
  group?: CommunityGroup
}

/** Enters the order that somebody has placed, at the prices of the shop. */
export function newLocalOrder(user: User, shop: Shop, sum: LocalSum, { sent, station, group, ...placing }: Placing) {
  const { delivery, until, fee } = placing
  const created = localOrder(String(newId()), { state: TO_PAY, minutesAgo: 0, goods: [], delivery, until, shop })
  const text = (name: string) => String(sent[name] ?? '')
  const lines = sum.lines.flatMap(({ sku, count, price, discountPrice, discounted }) => {
    const productPrice = price / 100
    const full = { ...localLine(sku, count - discounted), productPrice, productActualPrice: productPrice }
    const less = {
      ...localLine(sku, discounted),
      productPrice,
      productActualPrice: discountPrice / 100,
      promotionId: 2,
    }
    return [full, less].filter(({ productCount }) => Number(productCount) > 0)
  })
  Object.assign(created, { userId: user.userId } satisfies Partial<LocalOrder>)
  Object.assign(created.orderListInfo, {
    productList: lines,
    totalMoney: (sum.goods + fee) / 100,
    privilege: (sum.reduction?.off ?? 0) / 100,
    remarks: text('buyer_memo'),
    consult_order_sn: text('consult_order_sn'),
    group_info: group && {
      group_id: group.id,
      group_status: 0,
      deliver_days: DELIVERY_DAYS,
      final_take_type: group.final_take_type,
      receiver_address: group.receiver_address,
      receiver_name: group.receiver_name,
      receiver_mobile: group.receiver_mobile,
      ...(sent.extraInfo as { group_address: string; group_name: string; group_mobile: string }),
    },
  } satisfies Partial<LocalOrder['orderListInfo']>)
  Object.assign(created.deliveryInfo, {
    deliveryTime: text('expected_time'),
    freight: fee / 100,
    latitude: Number(sent.latitude),
    longitude: Number(sent.longitude),
    receiveraddress: text('receiver_address'),
    receivername: text('receiver_name'),
    receivermobile: text('receiver_phone'),
    receiverstate: text('receiver_state'),
    pickupStationName: station?.name ?? '',
    pickupStationAddress: station?.address ?? '',
  } satisfies Partial<LocalOrder['deliveryInfo']>)
  localOrders.push(created)
  return created
}

/** When somebody has placed an order, shop and rider take a step every minute. */
const STEP = 60_000
/** A shop has this long to accept an order. */
const ACCEPTANCE = 10 * STEP
const TO_ACCEPT = 22
/** The goods are in the shop, or the codes not used. */
const NOT_SENT = [TO_ACCEPT, 23, 29, TO_REDEEM, 34, 50]
export const isInShop = ({ orderListInfo }: LocalOrder) => NOT_SENT.includes(orderListInfo.state)
/** The shop has not begun to pack. */
const CANCELLABLE = [TO_PAY, 20, TO_ACCEPT, 50]

function enter(order: LocalOrder, state: number) {
  const { orderListInfo, deliveryInfo } = order
  orderListInfo.state = state
  orderListInfo.is_apply_btn = state === COMPLETED && piecesLeft(order).some(({ rest }) => rest > 0)
  // the shop waits for the group
  order.until = state === TO_ACCEPT && !orderListInfo.group_info ? now() + ACCEPTANCE : undefined
  // what waits for the buyer stays as it is
  order.moves = order.moves && ![28, 51, COMPLETED, CANCELLED].includes(state) ? now() + STEP : undefined
  deliveryInfo.nodes.push({ message: stepTexts[state]!, createTime: timeText() })
}

/* ---- how an order ends ---- */

/** Pieces of each line that can still go back; `taken` are asked for or have gone back. A used code stays used. */
export function piecesLeft({ orderListInfo }: LocalOrder) {
  const asked = localRefunds.filter(({ order_sn, status }) => order_sn === orderListInfo.orderNo && status !== 2)
  return orderListInfo.productList.map((line, index) => {
    const key = String(index)
    const taken = asked
      .flatMap(({ refund_product }) => refund_product as (LocalRefundGoods & { line?: string })[])
      .filter(goods => (goods.line ?? '0') === key)
      .reduce((sum, { number }) => sum + number, 0)
    const used = (line.verifyCodeList ?? []).filter(({ verifyStatus }) => Number(verifyStatus) === 1).length
    return { line, key, taken, rest: Math.max(0, Number(line.productCount) - taken - used) }
  })
}

/** Puts pieces of a line back on the shop's shelf. */
export function restock({ orderListInfo }: LocalOrder, { productId, promotionId }: LocalOrderLine, count: number) {
  // of its goods a shop sells the first SKU
  const stock = shopStock(findShop(orderListInfo.shopId)!, findSku(Number(productId) * 100 + 1)!)
  if (stock) stock.left += count
  if (promotionId) takeDiscounted(Number(productId), -count)
}

/** Tells the group of an order how much of its money is left. */
export const countInGroup = ({ orderListInfo: { group_info, orderNo } }: LocalOrder) =>
  countPaid(group_info?.group_id, orderNo, leftOf(orderNo))

/** Ends an order: what is left of its goods and its money goes back. */
export function endLocalOrder(order: LocalOrder) {
  const { orderNo } = order.orderListInfo
  for (const refund of localRefunds)
    if (refund.order_sn === orderNo && ![2, 3].includes(refund.status)) writeLocalRefund(refund, 2)
  for (const { line, rest } of piecesLeft(order)) {
    restock(order, line, rest)
    for (const code of line.verifyCodeList ?? []) if (!Number(code.verifyStatus)) code.verifyStatus = '2'
  }
  const fen = giveBack(orderNo)
  const earlier = order.refundInfo?.refundState === 3 ? order.refundInfo : undefined
  const refundMoney = Math.round(Number(earlier?.refundMoney ?? 0) * 100 + fen) / 100
  if (fen) order.refundInfo = { refundNo: earlier?.refundNo ?? '', refundState: 3, refundMoney }
  countInGroup(order)
  enter(order, CANCELLED)
}

/** The buyer cancels an order that the shop has not begun to pack. */
export function cancelLocalOrder(order: LocalOrder) {
  const { state, orderNo } = order.orderListInfo
  if (!CANCELLABLE.includes(state) || isRequestOpen(orderNo)) return false
  endLocalOrder(order)
  return true
}

/* ---- how an order goes on ---- */

/** What the shop, the rider or the buyer does next; false when there is nothing to do, or a refund to be decided first. */
export function moveLocalOrder(order: LocalOrder) {
  const { state, orderNo, is_virtual, productList } = order.orderListInfo
  const way = wayOf(order.deliveryInfo.deliveryType, Boolean(is_virtual))
  const next = way[way.indexOf(state) + 1]
  if (!next || !way.includes(state) || (isInShop(order) && isRequestOpen(orderNo))) return false
  enter(order, next)
  if (next === 51) order.deliveryInfo.express = parcelsOf(orderNo, productList)
  return true
}

const [RUNNING, FAILED] = [0, 2]
/** What has become of the group that an order belongs to; undefined without one. */
function followGroup({ orderListInfo: { group_info } }: LocalOrder) {
  const group = findGroup(group_info?.group_id)
  return group && (group_info!.group_status = groupState(group))
}

/** Whoever has not paid when the time of their group is over cannot join it any more, also one that has succeeded. */
function hasMissedGroup({ orderListInfo: { state, group_info } }: LocalOrder) {
  const group = findGroup(group_info?.group_id)
  return state === TO_PAY && group !== undefined && !secondsLeft(group)
}

// who does not pay in time has no order any more; what no shop accepts, and what a failed group ordered, is paid back
asTimePasses(() => {
  for (const order of localOrders) {
    const { state, orderNo } = order.orderListInfo
    if (state === CANCELLED || state === COMPLETED) continue
    const group = followGroup(order)
    const isLate = (order.until ?? Infinity) <= now() && !isRequestOpen(orderNo)
    if (group === FAILED) endLocalOrder(order)
    else if (group !== RUNNING && (order.moves ?? Infinity) <= now()) moveLocalOrder(order)
    else if (isLate || hasMissedGroup(order)) endLocalOrder(order)
  }
})

/** The newest first; of those made in the same second, the latest. */
export const localOrdersOf = (user: User) =>
  localOrders
    .filter(({ userId }) => userId === user.userId)
    .reverse()
    .sort((a, b) => b.orderListInfo.createDateTime.localeCompare(a.orderListInfo.createDateTime))

/** By its id or its number. */
export const findLocalOrder = (user: User, number: unknown) =>
  localOrdersOf(user).find(({ orderListInfo: { orderId, orderNo } }) =>
    [String(orderId), orderNo].includes(String(number)),
  )

const payModes = { alipay: '1', wechat: '2', card: '8' }

offerPayables(number => {
  const order = localOrders.find(({ orderListInfo }) => orderListInfo.orderNo === number)
  if (!order) return undefined
  const { orderNo, shopId, state, totalMoney, productList } = order.orderListInfo
  const amount = Math.round(totalMoney * 100)
  return {
    orderSn: orderNo,
    userId: order.userId,
    kind: 'shop',
    title: productList[0]!.productName!,
    amount,
    state: state === TO_PAY ? 'open' : state === CANCELLED ? 'closed' : 'paid',
    financeCode: shopId,
    paid(method) {
      order.orderListInfo.payMode = payModes[method]
      order.moves = now() + STEP
      moveLocalOrder(order)
      const user = users.find(({ userId }) => userId === order.userId)!
      const { group_info, orderId } = order.orderListInfo
      if (group_info) joinGroup(group_info.group_id, { user, order_sn: orderNo, order_id: Number(orderId), amount })
    },
  }
})
