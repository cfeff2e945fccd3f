import type { LocalOrderItem, LocalOrderLine } from '@/utils/localOrders'
import { newId, now, table, time, timeText } from '../core/state'
import { offerPayables } from '../payables'
import type { LocalSum } from '../shop/localPrices'
import { addresses } from './addresses'
import { type CommunityGroup, DELIVERY_DAYS, findGroup, groupState, joinGroup } from './communityGroups'
import { findSku, pictureOf, type Sku, specText } from './goods'
import { findShop, type Shop, shopStock } from './shops'
import { LIN, type User, users } from './users'

/** 1 by post, 2 a rider, 3 fetched by the buyer */
type Delivery = 1 | 2 | 3

/** An order that a shop nearby delivers, in the parts in which its service sends it. Amounts are yuan. */
export interface LocalOrder {
  userId: string
  /** when the clock of its state runs out, in ms */
  until?: number
  /** when shop and rider take their next step by themselves, in ms; only with orders that somebody placed */
  moves?: number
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
/** For a day after it was completed, goods of an order can be given back. */
const AFTER_SALE_MINUTES = 24 * 60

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
  shop?: Shop
}

/** Each line of an order goes by post in a parcel of its own. */
const parcelsOf = (lines: LocalOrderLine[]) =>
  lines.map(({ productCount }, index) => ({
    express_no: `YX26000188${33 + index}`,
    express_name: '云雀快递',
    num: Number(productCount),
  }))

function order(orderNo: string, { state, minutesAgo, goods, delivery = 2, privilege = 0, ...more }: Seed): LocalOrder {
  // groups of neighbours order from a shop that sells to them only
  const shop = more.shop ?? findShop(more.group ? 'CW0103' : 'CW0101')!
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
      is_apply_btn: state === COMPLETED && !more.refund && minutesAgo < AFTER_SALE_MINUTES,
      consult_order_sn: '',
      group_info: more.group
        ? {
            group_id: more.group,
            group_status: 0,
            deliver_days: DELIVERY_DAYS,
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
      express: state === 51 ? parcelsOf(lines) : [],
      nodes: passed.map((step, index) => ({
        message: messages[step]!,
        createTime: timeText(created.add(index * 4, 'minute')),
      })),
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
  order('9910010', {
    state: 51,
    minutesAgo: 3100,
    goods: [
      [200201, 1],
      [210601, 2],
    ],
    delivery: 1,
  }),
  order('9910009', {
    state: COMPLETED,
    minutesAgo: 300,
    goods: [
      [210601, 3],
      [211601, 1],
    ],
    privilege: 5,
  }),
  order('9910006', { state: COMPLETED, minutesAgo: 8700, goods: [[210601, 4]] }),
  order('9910007', {
    state: COMPLETED,
    minutesAgo: 4400,
    goods: [[211601, 1]],
    refund: { refundNo: '9920001', refundState: 1, refundMoney: 45 },
  }),
  order('9910008', { state: CANCELLED, minutesAgo: 20000, goods: [[210801, 1]] }),
])

interface Placing {
  delivery: Delivery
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
  const created = order(String(newId()), { state: TO_PAY, minutesAgo: 0, goods: [], delivery, until, shop })
  const text = (name: string) => String(sent[name] ?? '')
  const lines = sum.lines.flatMap(({ sku, count, price, discountPrice, discounted }) => {
    const full = { ...localLine(sku, count - discounted), productPrice: price / 100, productActualPrice: price / 100 }
    const less = { ...localLine(sku, discounted), productActualPrice: discountPrice / 100, promotionId: 2 }
    return [full, less].filter(({ productCount }) => Number(productCount) > 0)
  })
  Object.assign(created, { userId: user.userId } satisfies Partial<LocalOrder>)
  Object.assign(created.orderListInfo, {
    productList: lines,
    totalMoney: (sum.goods + fee) / 100,
    privilege: (sum.full - sum.goods) / 100,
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

const STEP = 60_000

/** The buyer gives an order back that the shop has not packed yet, or has not paid for it in time. */
export function cancelLocalOrder(order: LocalOrder) {
  const { shopId, productList, payMode, totalMoney } = order.orderListInfo
  const shop = findShop(shopId)!
  for (const { productId, productCount } of productList) {
    // of its goods a shop sells the first SKU
    const stock = shopStock(shop, findSku(Number(productId) * 100 + 1)!)
    if (stock) stock.left += Number(productCount)
  }
  if (payMode !== '0') order.refundInfo = { refundNo: '', refundState: 3, refundMoney: totalMoney }
  enter(order, CANCELLED)
}

function enter(order: LocalOrder, state: number) {
  const { orderListInfo, deliveryInfo } = order
  orderListInfo.state = state
  orderListInfo.is_apply_btn = state === COMPLETED
  order.until = state === 22 ? now() + 10 * STEP : undefined
  // what waits for the buyer stays as it is
  order.moves = order.moves && ![28, 51, COMPLETED, CANCELLED].includes(state) ? now() + STEP : undefined
  deliveryInfo.nodes.push({ message: messages[state]!, createTime: timeText() })
}

const [RUNNING, FAILED] = [0, 2]
/** What has become of the group that an order belongs to; undefined without one. */
function followGroup({ orderListInfo: { group_info } }: LocalOrder) {
  const group = findGroup(group_info?.group_id)
  return group && (group_info!.group_status = groupState(group))
}

/** All orders as they stand now: who has not paid in time has none any more, and a group that failed gives money back. */
function currentOrders() {
  for (const order of localOrders) {
    const { state } = order.orderListInfo
    const group = followGroup(order)
    const isLate = state === TO_PAY && (order.until ?? Infinity) <= now()
    const isOpen = state !== CANCELLED && state !== COMPLETED
    if (isLate || (group === FAILED && isOpen)) cancelLocalOrder(order)
    // the shop waits until enough neighbours have ordered
    else if (group !== RUNNING && (order.moves ?? Infinity) <= now()) moveLocalOrder(order)
  }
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
  if (next === 51) order.deliveryInfo.express = parcelsOf(order.orderListInfo.productList)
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
      order.moves = now() + STEP
      moveLocalOrder(order)
      const user = users.find(({ userId }) => userId === order.userId)!
      const { group_info, orderId } = order.orderListInfo
      const amount = Math.round(totalMoney * 100)
      if (group_info) joinGroup(group_info.group_id, { user, order_sn: orderNo, order_id: Number(orderId), amount })
    },
  }
})
