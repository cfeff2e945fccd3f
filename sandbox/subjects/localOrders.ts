/*
 * Takes a shop order from placing to receipt and answers for delivery terms and pickup stations
 * around it. The handlers find the record, refuse or shape the answer, while placing, cancelling
 * and moving on are left to the shop modules. Buyers reach orders through lookups bound to
 * call.me; the test route at the end searches the whole table instead.
 */
import { type Call, now, pageOf, subject } from '../core'
import { kilometres } from '../data/hospitals'
import { localOrders } from '../data/localOrders'
import { deliveryRules, findShop } from '../data/shops'
import { stationsOf } from '../data/stations'
import { commitFlashOrder } from '../shop/flashOrders'
import { commitShopOrder } from '../shop/localOrdering'
import { cancelLocalOrder, findLocalOrder, localOrdersOf, moveLocalOrder } from '../shop/localOrders'
import { isRequestOpen } from '../shop/requests'

const FLASH_SALE = 9

/**
 * Throws instead of returning the refusal, so the handlers below can go on with an order in hand.
 */
function ownOrder(call: Call, number: string) {
  const order = findLocalOrder(call.me, number)
  if (!order) throw call.refuse('订单不存在')
  return order
}
/**
 * The name of the parameter differs between routes, `finance_code` in some and `finance_Code` in
 * another, so callers can pass it.
 */
function wantedShop({ text, refuse }: Call, name = 'finance_code') {
  const shop = findShop(text(name))
  if (!shop) throw refuse('店铺不存在')
  return shop
}
/**
 * The nearest-station route takes the first entry, so it depends on the order in which stationsOf
 * returns them.
 */
const stations = (call: Call) => stationsOf(wantedShop(call), { lat: call.number('lat'), lng: call.number('lng') })

/** States in which the goods are with the buyer or on their way. */
const RECEIVABLE = [25, 26, 28, 51]

export default subject({
  'GET /order-api/mirtDj/QueryMirtDjOrderList': ({ me, number, answer }) => {
    const state = number('state')
    // A state of 0 filters nothing and lists the orders in every state.
    const own = localOrdersOf(me)
      .map(({ orderListInfo }) => orderListInfo)
      .filter(order => !state || order.state === state)
    const { rows, total, more } = pageOf(own, { index: number('pageIndex', 1), size: number('pageSize', 10) })
    return answer(rows, { total, hasMore: more })
  },

  // Its parts stand beside the data.
  'GET /order-api/mirtDj/QueryMirtDjOrderDetail': ({ me, text, answer, refuse }) => {
    const order = findLocalOrder(me, text('orderSn') || text('orderId'))
    if (!order) return refuse('订单不存在')
    // An order without a deadline, or with one that has passed, gives 0. With 90,500 ms left the
    // answer is 91.
    const remainSeconds = Math.max(0, Math.ceil(((order.until ?? 0) - now()) / 1000))
    // The two fields set to undefined disappear when the answer is written as JSON, so they stay
    // inside the sandbox.
    return answer(null, { ...order, userId: undefined, until: undefined, remainSeconds })
  },

  // Orders of shops and of flash sales come here.
  'POST /order-api/order/docommit': call => {
    // The type may come as text, hence Number(). A missing order gives NaN, which equals nothing
    // and leads to the shop branch.
    const { order_type } = (call.body.order ?? {}) as { order_type?: unknown }
    return Number(order_type) === FLASH_SALE ? commitFlashOrder(call) : commitShopOrder(call)
  },

  'POST /order-api/order/cancle': call => {
    const order = ownOrder(call, call.text('order_id'))
    // Read before the attempt to cancel, and used only to choose the reason that a refusal gives.
    const isAsked = isRequestOpen(order.orderListInfo.orderNo)
    if (!cancelLocalOrder(order)) return call.refuse(isAsked ? '退款审核中，不能取消订单' : '商家已接单，不能取消订单')
    return null
  },
  'PUT /order-api/mirtDj/ConfirmMirtDj': call => {
    const order = ownOrder(call, call.text('orderId'))
    if (!RECEIVABLE.includes(order.orderListInfo.state)) return call.refuse('订单状态已变化，请刷新后再试')
    // Each call moves the order one step, and the loop ends when there is none left, so confirming
    // takes the order to its last state. It relies on moveLocalOrder returning something falsy
    // there.
    while (moveLocalOrder(order));
    return null
  },
  /** Between shop and buyer, nearer to the buyer with every minute; in millionths of a degree. */
  'GET /order-api/order/rider-location/get': call => {
    const { deliveryInfo, orderListInfo } = ownOrder(call, call.text('mt_peisong_id'))
    // In state 25 the share of the way runs from 0.3 to just under 0.8 and starts again every ten
    // minutes of the clock: four minutes in, it is 0.3 + 4 / 20 = 0.5. In other states the rider
    // stays close to the shop.
    const part = orderListInfo.state === 25 ? 0.3 + ((now() / 60_000) % 10) / 20 : 0.05
    const between = (from: number, to: number) => Math.round((from + (to - from) * part) * 1e6)
    // The answer is a text that holds JSON, not an object.
    return JSON.stringify({
      lat: between(deliveryInfo.shopLatitude, deliveryInfo.latitude),
      lng: between(deliveryInfo.shopLongitude, deliveryInfo.longitude),
    })
  },

  'GET /order-api/mirtDj/QueryMirtDjShopDelivery': call => {
    const shop = wantedShop(call, 'finance_Code')
    return {
      basefee: shop.least,
      deliveryfee: shop.fee,
      deliverySpecialtimefee: deliveryRules.late.map(({ from, until, least, fee }) => ({
        begin_hour: from,
        begin_minute: 0,
        end_hour: until,
        end_minute: 0,
        base_fee: least,
        delivery_fee: fee,
      })),
      deliveryDistance: deliveryRules.distance.map(({ begin, end, fee: Fee }) => ({ begin, end, Fee })),
      deliveryWeight: deliveryRules.weight.map(({ begin, end, step: weight, fee: Fee }) => ({
        begin,
        end,
        weight,
        Fee,
      })),
      enable_pickup: shop.stations ? 1 : 0,
    }
  },
  'GET /product-api/product/store-user-distance/get': call => {
    // Longitude comes first in the text. Without a latitude the answer is empty, and the shop is
    // not even looked up.
    const [lng = 0, lat = 0] = call.text('lon_lat').split(',').map(Number)
    return lat ? kilometres({ lat, lng }, wantedShop(call).hospital.location) : ''
  },
  'GET /order-api/mirtDj/pickup-station/nearest': call => stations(call)[0],
  'GET /order-api/mirtDj/pickup-stations': call => {
    // Name and address are searched as one text; an empty keyword keeps every station.
    const found = stations(call).filter(({ name, address }) => (name + address).includes(call.text('keyword')))
    const { rows, total } = call.page(found)
    return call.answer(rows, { total })
  },
  'GET /order-api/mirtDj/pickup-station/state': call => {
    const { hospital } = wantedShop(call)
    // The call brings no place of the user, so the shop's own stands in, and Infinity keeps
    // distance from ruling out a station chosen earlier.
    const all = stationsOf(wantedShop(call), hospital.location, Infinity)
    return all.find(({ id }) => id === call.number('station_id')) ?? call.refuse('该配送站暂停服务')
  },

  /* ---- for tests ---- */

  /** What the shop, the rider or the buyer does next with an `order`. */
  'POST /sandbox/next-local-state': ({ text, json }) => {
    // Searches the orders of all users. An unknown number and an order at its end both give 409.
    const order = localOrders.find(({ orderListInfo }) => orderListInfo.orderNo === text('order'))
    return order && moveLocalOrder(order)
      ? json({ state: order.orderListInfo.state })
      : json({ message: 'no such order, or nothing left to do' }, 409)
  },
})
