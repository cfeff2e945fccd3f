/*
 * Builds orders of nearby shops in the nested shape that their service sends. A short `Seed` goes
 * into `localOrder`, which looks up the shop, the goods and the first address, works out the money
 * and derives the tracking from the state. `wayOf` gives the sequence of states and `stepTexts`
 * the message for each, so the two have to cover the same numbers. Goods and shop fees are priced
 * in fen, while freight, privilege and the amounts written into an order are yuan. The rows end up
 * in `localOrders`, from which the seed of `localRefunds` takes one.
 */
import type { LocalOrderDetail } from '@/domain/localShop/localOrders'
import type { LocalOrderLine } from '../../src/domain/localShop/localOrders'
import { now, table, time, timeText } from '../core/state'
import { addresses } from './addresses'
import { DELIVERY_DAYS } from './communityGroups'
import { findSku, pictureOf, type Sku, specText } from './goods'
import { findShop, type Shop } from './shops'
import { LIN } from './users'

/** 1 by post, 2 a rider, 3 fetched by the buyer */
export type LocalDelivery = 1 | 2 | 3

/** An order that a shop nearby delivers, in the parts in which its service sends it. Amounts are yuan. */
export interface LocalOrder extends LocalOrderDetail {
  /**
   * `localOrder` enters LIN here, and the seeded refund copies it from its order.
   */
  userId: string
  /** when the clock of its state runs out, in ms */
  until?: number
  /** when shop and rider take their next step by themselves, in ms; only with orders that somebody placed */
  moves?: number
  orderListInfo: LocalOrderDetail['orderListInfo'] & {
    state: number
    totalMoney: number
    createDateTime: string
    privilege: number
    /** 1 Alipay, 2 WeChat, 8 value cards; "0" unpaid */
    payMode: string
    /** a refund can be asked for */
    is_apply_btn: boolean
    consult_order_sn: string
  }
  deliveryInfo: LocalOrderDetail['deliveryInfo'] & {
    deliveryType: LocalDelivery
    freight: number
    latitude: number
    longitude: number
    shopLatitude: number
    shopLongitude: number
    /**
     * One parcel for each line, as `parcelsOf` makes them; `localOrder` fills this in state 51 and
     * leaves it empty otherwise.
     */
    express: { express_no: string; express_name: string; num: number }[]
    /**
     * Tracking steps, the oldest first, one for each state passed.
     */
    nodes: { message: string; createTime: string }[]
  }
}

/**
 * CANCELLED is in none of the `ways`, so code that looks up the place of a state in its way has to
 * treat it apart. COMPLETED ends each of them.
 */
export const [TO_PAY, CANCELLED, COMPLETED, TO_REDEEM] = [10, 11, 30, 33]
/** For a day after it was completed, goods of an order can be given back. */
const AFTER_SALE_MINUTES = 24 * 60

/** The states that an order goes through, and what its tracking says of them. */
const ways: Record<LocalDelivery, number[]> = {
  1: [TO_PAY, 50, 51, COMPLETED],
  2: [TO_PAY, 22, 23, 34, 24, 25, COMPLETED],
  3: [TO_PAY, 22, 29, 28, COMPLETED],
}
/**
 * Needs an entry for each state that `wayOf` can return: `localOrder` asserts that the text
 * exists, so a gap would leave a tracking step without a message.
 */
export const stepTexts: Record<number, string> = {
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

/** The states of an order; codes are only paid and redeemed. */
export const wayOf = (delivery: LocalDelivery, hasCodes: boolean) =>
  hasCodes ? [TO_PAY, TO_REDEEM, COMPLETED] : ways[delivery]

/**
 * Prices come in fen and leave in yuan, so 4550 becomes 45.5. `productId` is the id of the spu;
 * that of the sku is not kept, and only picture and specification tell which one was bought.
 */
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
  /**
   * Counted back from now, so that seeded orders keep their age; it also decides whether a
   * completed order still offers a refund.
   */
  minutesAgo: number
  goods: [sku: number, count: number][]
  delivery?: LocalDelivery
  privilege?: number
  /**
   * Makes the order virtual: no freight, and the way through TO_REDEEM whatever `delivery` says.
   */
  codes?: boolean
  until?: number
  /**
   * Takes the refund button away and has its state and number copied into `orderListInfo`.
   */
  refund?: LocalOrder['refundInfo']
  /** number of a community group, whose leader takes the goods */
  group?: number
  /**
   * Goes before the shop that `group` would choose.
   */
  shop?: Shop
}

/** Each line of an order goes by post in a parcel of its own. */
export const parcelsOf = (orderNo: string, lines: LocalOrderLine[]) =>
  lines.map(({ productCount }, index) => ({
    express_no: `YX26${orderNo}${index + 1}`,
    express_name: '云雀快递',
    num: Number(productCount),
  }))

/**
 * The lookups are asserted, not checked: an unknown sku or an empty list of addresses makes this
 * throw. `orderNo` has to consist of digits, because it also becomes the numeric `orderId`.
 */
export function localOrder(
  orderNo: string,
  { state, minutesAgo, goods, delivery = 2, privilege = 0, ...more }: Seed,
): LocalOrder {
  // groups of neighbours order from a shop that sells to them only
  const shop = more.shop ?? findShop(more.group ? 'CW0103' : 'CW0101')!
  const { hospital } = shop
  const [home] = addresses
  const created = time().subtract(minutesAgo, 'minute')
  const freight = delivery === 3 || more.codes ? 0 : shop.fee / 100
  const lines = goods.map(([id, count]) => localLine(findSku(id)!, count))
  // Stays in fen so that whole numbers are added. With goods of 12345 fen, freight 6 and privilege
  // 5, `totalMoney` becomes round(12345 + 100) / 100 = 124.45.
  const sum = goods.reduce((total, [id, count]) => total + findSku(id)!.price * count, 0)
  const way = wayOf(delivery, Boolean(more.codes))
  // The states up to and including the present one: a rider's order in 34 has passed 10, 22, 23
  // and 34, dated 0, 4, 8 and 12 minutes after it was created. A cancelled order needs its own
  // case, since `indexOf` would give -1 and the slice would be empty.
  const passed = state === CANCELLED ? [TO_PAY, CANCELLED] : way.slice(0, way.indexOf(state) + 1)
  // Each line gets two codes whatever its count, one of status 0 and one of status 1; for order
  // 9910004 they are 772000040 and 772000041.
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
      express: state === 51 ? parcelsOf(orderNo, lines) : [],
      nodes: passed.map((step, index) => ({
        message: stepTexts[step]!,
        createTime: timeText(created.add(index * 4, 'minute')),
      })),
      deliveryId: delivery === 2 ? `R${orderNo}` : '',
      deliveryOrderId: delivery === 2 ? orderNo : '',
      deliveryServiceCode: delivery === 2 ? '1' : '',
    },
    refundInfo: more.refund,
  }
}

/**
 * Order 9910007 has to stay, with at least one line: the seed of `localRefunds` looks it up by
 * number and builds request 9920001 from its first line.
 */
export const localOrders = table<LocalOrder>('localOrders', () => [
  localOrder('9900004', {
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
  localOrder('9910001', { state: 25, minutesAgo: 26, goods: [[211101, 2]] }),
  localOrder('9910002', { state: 22, minutesAgo: 2, goods: [[211002, 1]], until: now() + 24 * 3600_000 }),
  localOrder('9930011', { state: 22, minutesAgo: 1200, goods: [[211001, 1]], group: 6401 }),
  localOrder('9930021', { state: 22, minutesAgo: 1800, goods: [[212801, 1]], group: 6402 }),
  localOrder('9910003', { state: 28, minutesAgo: 180, goods: [[212801, 1]], delivery: 3 }),
  localOrder('9910004', { state: TO_REDEEM, minutesAgo: 1500, goods: [[253501, 2]], delivery: 3, codes: true }),
  localOrder('9910005', { state: 51, minutesAgo: 2900, goods: [[200101, 1]], delivery: 1 }),
  localOrder('9910010', {
    state: 51,
    minutesAgo: 3100,
    goods: [
      [200201, 1],
      [210601, 2],
    ],
    delivery: 1,
  }),
  localOrder('9910009', {
    state: COMPLETED,
    minutesAgo: 300,
    goods: [
      [210601, 3],
      [211601, 1],
    ],
    privilege: 5,
  }),
  localOrder('9910006', { state: COMPLETED, minutesAgo: 8700, goods: [[210601, 4]] }),
  localOrder('9910007', {
    state: COMPLETED,
    minutesAgo: 4400,
    goods: [[211601, 1]],
    refund: { refundNo: '9920001', refundState: 1, refundMoney: 45 },
  }),
  localOrder('9910008', { state: CANCELLED, minutesAgo: 20000, goods: [[210801, 1]] }),
])
