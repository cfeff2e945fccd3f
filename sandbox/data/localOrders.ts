import type { LocalOrderItem, LocalOrderLine } from '@/utils/localOrders'
import { now, table, time, timeText } from '../core/state'
import { offerPayables } from '../payables'
import { addresses } from './addresses'
import { findSku, pictureOf, type Sku, specText } from './goods'
import { findShop } from './shops'
import { LIN, type User } from './users'

/** 1 by post, 2 a rider, 3 fetched by the buyer */
type Delivery = 1 | 2 | 3

/** An order that a shop nearby delivers, in the parts in which its service sends it. Amounts are yuan. */
export interface LocalOrder {
  userId: string
  /** when the clock of its state runs out, in ms */
  until?: number
  orderListInfo: LocalOrderItem & {
    state: number
    totalMoney: number
    createDateTime: string
    /** taken off */
    privilege: number
    shop_address: string
    shopMobile: string
    /** 1 Alipay, 2 WeChat, 8 value cards; "0" unpaid */
    payMode: string
    remarks: string
    /** a refund can be asked for */
    is_apply_btn: boolean
    consult_order_sn: string
    group_info?: {
      group_id: number
      group_status: number
      deliver_days: string
      final_take_type: number
      receiver_address: string
      receiver_name: string
      receiver_mobile: string
      group_address: string
      group_name: string
      group_mobile: string
    }
  }
  deliveryInfo: {
    deliveryType: Delivery
    deliveryTypeName: string
    deliveryTime: string
    freight: number
    latitude: number
    longitude: number
    shopLatitude: number
    shopLongitude: number
    receiveraddress: string
    receivername: string
    receivermobile: string
    receiverstate: string
    pickupStationName: string
    pickupStationAddress: string
    express: { express_no: string; express_name: string; num: number }[]
    /** newest first */
    nodes: { message: string; createTime: string }[]
    /* name the rider's trip */
    deliveryId: string
    deliveryOrderId: string
    deliveryServiceCode: string
  }
  /** `refundState` 1 under way, 2 closed, 3 refunded, 8 failed */
  refundInfo?: { refundNo: string; refundState: number; refundMoney: number }
  refundProductList?: { refundCount: number }[]
}

const [TO_PAY, CANCELLED, COMPLETED, TO_REDEEM] = [10, 11, 30, 33]

/** The states that an order goes through, and what its tracking says of them. */
const ways: Record<Delivery, number[]> = {
  1: [TO_PAY, 50, 51, COMPLETED],
  2: [TO_PAY, 22, 23, 34, 24, 25, COMPLETED],
  3: [TO_PAY, 22, 29, 28, COMPLETED],
}
const messages: Record<number, string> = {
  10: '订单已提交，等待付款',
  11: '订单已取消',
  22: '付款成功，等待商家接单',
  23: '商家已接单，正在拣货',
  24: '骑手已接单，正在赶往门店',
  25: '骑手已取货，正在送往收货地址',
  28: '备货完成，请到店取货',
  29: '商家已接单，正在备货',
  30: '订单已完成',
  33: '付款成功，请到店出示兑换码',
  34: '拣货完成，等待骑手接单',
  50: '付款成功，等待商家发货',
  51: '商家已发货',
}

const isVirtual = ({ orderListInfo }: LocalOrder) => Boolean(orderListInfo.is_virtual)
const wayOf = (order: LocalOrder) =>
  isVirtual(order) ? [TO_PAY, TO_REDEEM, COMPLETED] : ways[order.deliveryInfo.deliveryType]

export function localLine(sku: Sku, count: number): LocalOrderLine {
  return {
    productId: sku.spu.id,
    productCount: count,
    productName: `${sku.spu.brand} ${sku.spu.name}`,
    productPic: pictureOf(sku),
    productSpecifica: specText(sku),
    productPrice: sku.price / 100,
    productActualPrice: sku.price / 100,
    promotionId: 0,
  }
}

interface Seed {
  state: number
  minutesAgo: number
  goods: [sku: number, count: number][]
  delivery?: Delivery
  privilege?: number
  codes?: boolean
  until?: number
  refund?: LocalOrder['refundInfo']
  /** number of a community group, whose leader takes the goods */
  group?: number
}

function order(orderNo: string, { state, minutesAgo, goods, delivery = 2, privilege = 0, ...more }: Seed): LocalOrder {
  const shop = findShop('CW0101')!
  const { hospital } = shop
  const [home] = addresses
  const created = time().subtract(minutesAgo, 'minute')
  const freight = delivery === 3 || more.codes ? 0 : shop.fee / 100
  const lines = goods.map(([id, count]) => localLine(findSku(id)!, count))
  const sum = goods.reduce((total, [id, count]) => total + findSku(id)!.price * count, 0)
  const way = more.codes ? [TO_PAY, TO_REDEEM, COMPLETED] : ways[delivery]
  const passed = state === CANCELLED ? [TO_PAY, CANCELLED] : way.slice(0, way.indexOf(state) + 1)
  if (more.codes)
    for (const line of lines)
      line.verifyCodeList = ['0', '1'].map(digit => ({
        verifyCode: `7720${orderNo.slice(-4)}${digit}`,
        verifyStatus: digit,
        verifyCodeExpiryDate: created.add(90, 'day').format('YYYY-MM-DD'),
      }))
  return {
    userId: LIN,
    until: more.until,
    orderListInfo: {
      orderId: Number(orderNo),
      orderNo,
      shopId: shop.code,
      shopName: hospital.name.replace('Tavro', 'Tavro到家·'),
      shop_address: hospital.district + hospital.address,
      shopMobile: hospital.phones[0]!,
      state,
      createDateTime: timeText(created),
      totalMoney: Math.round(sum + (freight - privilege) * 100) / 100,
      privilege,
      productList: lines,
      payMode: state === TO_PAY || state === CANCELLED ? '0' : '2',
      remarks: '',
      is_virtual: more.codes ? 1 : 0,
      is_apply_btn: state === COMPLETED && !more.refund,
      consult_order_sn: '',
      group_info: more.group
        ? {
            group_id: more.group,
            group_status: 0,
            deliver_days: '成团后次日',
            final_take_type: 1,
            receiver_address: `${home!.map_address}${home!.house_info}`,
            receiver_name: home!.true_name,
            receiver_mobile: home!.mob_phone,
            group_address: '',
            group_name: '',
            group_mobile: '',
          }
        : undefined,
      ...(more.refund && { returnWay: 11, returnState: more.refund.refundState, returnNo: more.refund.refundNo }),
    },
    deliveryInfo: {
      deliveryType: delivery,
      deliveryTypeName: { 1: '快递配送', 2: '同城配送', 3: '到店自提' }[delivery],
      deliveryTime: timeText(created.add(1, 'hour')),
      freight,
      latitude: Number(home!.area_txlat),
      longitude: Number(home!.area_txlng),
      shopLatitude: hospital.location.lat,
      shopLongitude: hospital.location.lng,
      receiveraddress: delivery === 3 ? '' : `${home!.map_address}${home!.house_info}`,
      receivername: home!.true_name,
      receivermobile: home!.mob_phone,
      receiverstate: delivery === 3 ? '' : home!.area_info.split(' ')[0]!,
      pickupStationName: '',
      pickupStationAddress: '',
      express: state === 51 ? [{ express_no: 'YX2600018833', express_name: '云雀快递', num: 1 }] : [],
      nodes: passed
        .map((step, index) => ({ message: messages[step]!, createTime: timeText(created.add(index * 4, 'minute')) }))
        .reverse(),
      deliveryId: delivery === 2 ? `R${orderNo}` : '',
      deliveryOrderId: delivery === 2 ? orderNo : '',
      deliveryServiceCode: delivery === 2 ? '1' : '',
    },
    refundInfo: more.refund,
  }
}

export const localOrders = table<LocalOrder>('localOrders', () => [
  order('9900004', {
    state: TO_PAY,
    minutesAgo: 1,
    goods: [
      [210101, 2],
      [210301, 3],
    ],
    privilege: 5,
    // long enough to be looked at
    until: now() + 24 * 3600_000,
  }),
  order('9910001', { state: 25, minutesAgo: 26, goods: [[211101, 2]] }),
  order('9910002', { state: 22, minutesAgo: 2, goods: [[211002, 1]], until: now() + 24 * 3600_000 }),
  order('9930011', { state: 22, minutesAgo: 1200, goods: [[211001, 1]], group: 6401 }),
  order('9930021', { state: 22, minutesAgo: 1800, goods: [[212801, 1]], group: 6402 }),
  order('9910003', { state: 28, minutesAgo: 180, goods: [[212801, 1]], delivery: 3 }),
  order('9910004', { state: TO_REDEEM, minutesAgo: 1500, goods: [[253501, 2]], delivery: 3, codes: true }),
  order('9910005', { state: 51, minutesAgo: 2900, goods: [[200101, 1]], delivery: 1 }),
  order('9910006', { state: COMPLETED, minutesAgo: 8700, goods: [[210601, 4]] }),
  order('9910007', {
    state: COMPLETED,
    minutesAgo: 4400,
    goods: [[211601, 1]],
    refund: { refundNo: '9920001', refundState: 1, refundMoney: 45 },
  }),
  order('9910008', { state: CANCELLED, minutesAgo: 20000, goods: [[210801, 1]] }),
])

function enter(order: LocalOrder, state: number) {
  const { orderListInfo, deliveryInfo } = order
  orderListInfo.state = state
  orderListInfo.is_apply_btn = state === COMPLETED
  order.until = undefined
  deliveryInfo.nodes.unshift({ message: messages[state]!, createTime: timeText() })
}

/** All orders as they stand now: whoever has not paid in time has none any more. */
function currentOrders() {
  for (const order of localOrders)
    if (order.orderListInfo.state === TO_PAY && (order.until ?? Infinity) <= now()) enter(order, CANCELLED)
  return localOrders
}

/** The newest first. */
export const localOrdersOf = (user: User) =>
  currentOrders()
    .filter(({ userId }) => userId === user.userId)
    .sort((a, b) => b.orderListInfo.createDateTime.localeCompare(a.orderListInfo.createDateTime))

/** By its id or its number. */
export const findLocalOrder = (user: User, number: unknown) =>
  localOrdersOf(user).find(({ orderListInfo: { orderId, orderNo } }) =>
    [String(orderId), orderNo].includes(String(number)),
  )

/** What the shop, the rider or the buyer does next; false when there is nothing left to do. */
export function moveLocalOrder(order: LocalOrder) {
  const way = wayOf(order)
  const next = way[way.indexOf(order.orderListInfo.state) + 1]
  if (!next || !way.includes(order.orderListInfo.state)) return false
  enter(order, next)
  if (next === 51)
    order.deliveryInfo.express = [{ express_no: `YX${order.orderListInfo.orderNo}`, express_name: '云雀快递', num: 1 }]
  return true
}

const payModes = { alipay: '1', wechat: '2', card: '8' }

offerPayables(number => {
  const order = currentOrders().find(({ orderListInfo }) => orderListInfo.orderNo === number)
  if (!order) return undefined
  const { orderNo, shopId, state, totalMoney, productList } = order.orderListInfo
  return {
    orderSn: orderNo,
    userId: order.userId,
    kind: 'shop',
    title: productList[0]!.productName!,
    amount: Math.round(totalMoney * 100),
    state: state === TO_PAY ? 'open' : state === CANCELLED ? 'closed' : 'paid',
    financeCode: shopId,
    paid(method) {
      order.orderListInfo.payMode = payModes[method]
      moveLocalOrder(order)
    },
  }
})
