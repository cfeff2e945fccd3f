/*
 * Lets a buyer ask for money back on a shop order and follow the case to its end. The list of
 * orders and the new request both judge an order through applicable(), so a page and its request
 * go by the same can_refund. A request is stored by requestLocalRefund and later found by its
 * number together with its owner; after that it moves on by its status, through enterLocalRefund.
 * The parcel route covers both directions, from the shop and back to it.
 */
import { type Call, now, readTime, subject, timeText } from '../core'
import { carriers, parcelTrack } from '../data/carriers'
import { type LocalOrder, TO_PAY, CANCELLED, COMPLETED } from '../data/localOrders'
import { type LocalRefund, localRefunds } from '../data/localRefunds'
import { findShop } from '../data/shops'
import { findLocalOrder, isInShop, localOrdersOf, piecesLeft } from '../shop/localOrders'
import { enterLocalRefund, mostOf, requestLocalRefund, worth } from '../shop/localRefunds'

/**
 * In milliseconds, to be compared with the difference of two times; an order that is exactly a
 * week old has already left the list.
 */
const WEEK = 7 * 24 * 3600_000
/** Stages of an order; in the first one the postage is paid back as well. */
const [IN_SHOP, ON_ITS_WAY, DELIVERED] = [20101, 20104, 20106]
/**
 * Completion is tested first and wins over isInShop. Whatever is neither completed nor in the shop
 * counts as on its way.
 */
function stageOf(order: LocalOrder) {
  if (order.orderListInfo.state === COMPLETED) return DELIVERED
  return isInShop(order) ? IN_SHOP : ON_ITS_WAY
}

/**
 * Requests of status 2 are included, so has_refund_record stays 1 for an order whose only request
 * has that status.
 */
const requestsFor = ({ orderListInfo }: LocalOrder) =>
  localRefunds.filter(({ order_sn }) => order_sn === orderListInfo.orderNo)

/**
 * worth() and mostOf() count in hundredths of a yuan. pay_price is divided into yuan, while
 * surplus_refund_amount stays in hundredths.
 */
function applicable(order: LocalOrder) {
  const { orderListInfo, deliveryInfo } = order
  // A completed order without its apply button is late, unless it has a request in another status
  // than 2. With one request of status 4 the remaining pieces can still be asked for; with one of
  // status 2 they cannot.
  const isLate =
    orderListInfo.state === COMPLETED &&
    !orderListInfo.is_apply_btn &&
    !requestsFor(order).some(({ status }) => status !== 2)
  const lines = piecesLeft(order)
  return {
    order_sn: orderListInfo.orderNo,
    shop_name: orderListInfo.shopName,
    shop_id: orderListInfo.shopId,
    total: orderListInfo.totalMoney,
    freight: deliveryInfo.freight,
    is_virtual: orderListInfo.is_virtual ? 1 : 0,
    order_status_child: stageOf(order),
    is_out_date: isLate ? 1 : 0,
    can_refund: !isLate && mostOf(order) && lines.some(({ rest }) => rest > 0) ? 1 : 0,
    has_refund_record: requestsFor(order).length ? 1 : 0,
    product: lines.map(({ line, key, taken, rest }) => ({
      image: line.productPic,
      product_name: line.productName,
      specs: line.productSpecifica,
      number: Number(line.productCount),
      price: Number(line.productPrice),
      // after everything that was taken off the order
      pay_price: worth(order, line, 1) / 100,
      promotion_id: Number(line.promotionId ?? 0),
      surplus_number: isLate ? 0 : rest,
      refund_number: taken,
      surplus_refund_amount: worth(order, line, rest),
      sku_id: Number(line.productId) * 100 + 1,
      order_product_id: key,
      parent_sku_id: '',
    })),
  }
}

/**
 * Throws the refusal, so callers can use the result unchecked. A number of another user is
 * answered just like an unknown one.
 */
function own({ me, refuse }: Call, number: string) {
  const refund = localRefunds.find(({ refund_sn, userId }) => refund_sn === number && userId === me.userId)
  if (!refund) throw refuse('售后服务单不存在')
  return refund
}

/**
 * Rounded up, so that 200 ms still count as 1 second, and held at 0 once the time has passed.
 */
const seconds = ({ until }: LocalRefund) => Math.max(0, Math.ceil((until - now()) / 1000))
/**
 * Worked out for each answer and not stored, so the flags cannot fall behind the status. Only a
 * return of goods (type 2) in status 4 waits for a parcel number.
 */
const flags = ({ status, refundtype }: LocalRefund) => ({
  can_revoke: [1, 4].includes(status) ? 1 : 0,
  need_express: refundtype === 2 && status === 4 ? 1 : 0,
})

export default subject({
  'GET /order-api/aftersale/apply/list': ({ me, text }) =>
    localOrdersOf(me)
      .filter(({ orderListInfo: { state, createDateTime, orderNo } }) => {
        const isRecent = now() - readTime(createDateTime) < WEEK
        // An empty search text is part of every number and so filters nothing.
        return ![TO_PAY, CANCELLED].includes(state) && isRecent && orderNo.includes(text('order_sn'))
      })
      .map(applicable),
  'GET /order-api/aftersale/refund/list': ({ me, text }) =>
    localRefunds
      .filter(({ userId, refund_sn, order_sn }) => {
        // Either number may match in part. The reverse() below turns the new array from map(), so
        // the stored list keeps its order.
        return userId === me.userId && [refund_sn, order_sn].some(number => number.includes(text('order_refund_sn')))
      })
      .map(refund => ({ ...refund, ...flags(refund), product: refund.refund_product }))
      .reverse(),
  'GET /order-api/aftersale/refund/detail': call => {
    const refund = own(call, call.text('refund_sn'))
    const order = findLocalOrder(call.me, refund.order_sn)!
    const { hospital } = findShop(order.orderListInfo.shopId)!
    return {
      ...refund,
      ...flags(refund),
      remaining_time: seconds(refund),
      return_address: {
        name: `${hospital.name}售后组`,
        phone: hospital.phones[0],
        address: hospital.province + hospital.district + hospital.address,
      },
    }
  },

  'POST /order-api/refund/apply': call => {
    const { me, body, text, number, refuse, answer } = call
    const order = findLocalOrder(me, text('order_id'))
    if (!order) return refuse('订单不存在')
    const { can_refund, order_status_child } = applicable(order)
    if (!can_refund) return refuse('该订单不能申请售后')
    // Whatever is not 2 becomes 1. Type 2 sends goods back and therefore needs the delivered
    // stage, which only a completed order has.
    const refundtype = number('refund_type') === 2 ? 2 : 1
    if (refundtype === 2 && order_status_child !== DELIVERED) return refuse('收到商品后才能退货')
    const lines = piecesLeft(order)
    const sent = (Array.isArray(body.refund_order_goods_data) ? body.refund_order_goods_data : []) as {
      order_product_id: string
      quantity: number
    }[]
    const goods = sent.map(({ order_product_id, quantity }) => ({ key: String(order_product_id), number: quantity }))
    // The key is the position of a line in piecesLeft(order). An unknown key finds no line and
    // allows 0 pieces, so its count fails. every() is true for an empty list, hence the separate
    // test of the length.
    const isRight = goods.every(({ key, number: count }) => count > 0 && count <= (lines[Number(key)]?.rest ?? 0))
    if (!goods.length || !isRight) return refuse('退款商品数量有误')
    const refund_amount = number('refund_amount')
    // The amount comes in yuan and the limit is in hundredths. Rounding removes floating point
    // noise: 1.1 * 100 gives 110.00000000000001, which would exceed a limit of 110. The negated
    // comparison also refuses NaN.
    if (!(refund_amount > 0) || Math.round(refund_amount * 100) > mostOf(order))
      return refuse('退款金额有误，请重新选择商品')
    // Comes after every check, so a refused request leaves no record behind.
    const refund = requestLocalRefund(order, goods, { refundtype, refund_reason: text('reason'), refund_amount })
    return answer(null, { refund_order_sn: refund.refund_sn, create_time: refund.refund_logs[0]!.time })
  },
  'POST /order-api/refund/cancel': call => {
    const refund = own(call, call.text('refund_order_sn'))
    if (!flags(refund).can_revoke) return call.refuse('当前状态不能撤销')
    enterLocalRefund(refund, 2)
    return null
  },

  'GET /order-api/order/expresscompanylist': ({ answer }) =>
    answer(null, { dataList: carriers.map(({ id, name }) => ({ id, company: name })) }),
  /** Of a parcel that goes back, or of one that a shop has sent. */
  'GET /order-api/order/expressinfo': call => {
    const { text, answer, me, refuse } = call
    const order = findLocalOrder(me, text('order_sn'))
    const parcel = order?.deliveryInfo.express.find(({ express_no }) => express_no === text('express_no'))
    const back = text('refund_sn') ? own(call, text('refund_sn')) : undefined
    // A parcel of the order wins over the one that goes back; the second is considered only when
    // the call names a refund.
    const [express_company, express_no] = [
      parcel?.express_name ?? back?.express_name,
      parcel?.express_no ?? back?.express_no,
    ]
    if (!express_no) return refuse('没有查到物流信息')
    // The start of the track is found by the exact wording of a node or log title. If those words
    // change where they are written, the track starts at the present time instead.
    const sent = parcel
      ? order!.deliveryInfo.nodes.find(({ message }) => message === '商家已发货')?.createTime
      : back!.refund_logs.find(({ title }) => title === '等待商家收货')?.time
    return answer(null, { express_company, express_no, dataList: parcelTrack(sent ?? timeText()) })
  },
  'POST /order-api/order/expressinfoupdate': call => {
    const refund = own(call, call.text('refund_sn'))
    const carrier = carriers.find(({ id }) => id === call.number('express_company_id'))
    if (refund.status !== 4) return call.refuse('当前状态不能填写退货单号')
    if (!carrier || !/^[a-z\d]{1,30}$/i.test(call.text('express_no'))) return call.refuse('快递单号有误')
    // Written onto the stored refund itself, where the parcel route reads both fields again.
    Object.assign(refund, { express_name: carrier.name, express_no: call.text('express_no') })
    // In status 5 neither flag is set, so the request can no longer be revoked or given another
    // parcel number.
    enterLocalRefund(refund, 5)
    return null
  },
})
