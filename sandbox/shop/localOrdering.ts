import type { Call } from '../core'
import { now, timeText } from '../core'
import { findGroup, groupState, secondsLeft } from '../data/communityGroups'
import { findSku, needsPrescription } from '../data/goods'
import { TO_PAY } from '../data/localOrders'
import { prescribedIn } from '../data/prescriptions'
import { findShop, goodsOf, hoursOf, type Shop, shopsAround, shopStock, takeDiscounted } from '../data/shops'
import { stationsOf } from '../data/stations'
import { isMobile } from '../data/users'
import { cancelLocalOrder, localOrdersOf, newLocalOrder } from './localOrders'
import { localSum } from './localPrices'

const [EXPRESS, RIDER, PICKUP] = [1, 2, 3] as const
const PAY_MINUTES = 15
const [OUT_OF_STOCK, OFF_THE_SHELF] = [1, 3]

interface SentLine {
  sku: unknown
  number: number
}

function takesOrders(shop: Shop) {
  const { open, close } = hoursOf(shop)
  const seconds = now() / 1000
  if (shop.stopped) return false
  return (seconds >= open && seconds <= close) || shop.advance > 0
}

/** Creates the order of a shop at the shop's own prices, or says what has changed since the buyer looked. */
export function commitShopOrder(call: Call) {
  const { body, me, headers, answer, refuse, json } = call
  const sent = (body.order ?? {}) as Record<string, unknown>
  const lines = ((body.order_products ?? []) as SentLine[]).map(({ sku, number }) => ({ sku, count: Number(number) }))
  const no = (code: number, message: string, more = {}) => json({ code, message, ...more })

  const shop = findShop(sent.shop_id)
  if (!shop) return refuse('店铺不存在')
  if (!lines.length || lines.some(({ count }) => !(Number.isInteger(count) && count > 0))) return refuse('请选择商品')
  if (!takesOrders(shop)) return no(4002, '店铺已打烊')
  const isPickup = Number(sent.order_type) === PICKUP
  if (isPickup && !shop.pickup) return no(4008, '店铺关闭了自提服务')

  const sold = goodsOf(shop)
  const cannot_products = lines.flatMap(({ sku: sku_id, count }) => {
    const sku = findSku(sku_id)
    if (!sku || !sold.includes(sku.spu)) return { sku_id, status: OFF_THE_SHELF }
    return (shopStock(shop, sku)?.left ?? 0) < count ? { sku_id, status: OUT_OF_STOCK } : []
  })
  if (cannot_products.length) return no(4004, '部分商品无法购买', { cannot_products })
  const prescription = String(sent.consult_order_sn ?? '')
  const drugs = lines.filter(({ sku }) => needsPrescription(findSku(sku)!.spu))
  const medicines = drugs.map(({ sku: sku_id, count: num }) => ({ sku_id, num }))
  if ((drugs.length || prescription) && !prescribedIn(me, medicines, prescription))
    return refuse('处方药品需先问诊开方')

  const group = findGroup(headers.group_id)
  if (headers.group_id && (!group || groupState(group) === 2 || !secondsLeft(group)))
    return refuse('拼团已结束，请参加其他团')
  if (shop.grouped && !group) return refuse('该店铺仅支持社区团购')

  const place = { lat: Number(sent.latitude), lng: Number(sent.longitude) }
  const isNear = shopsAround(place).some(near => near.shop === shop)
  if (!isPickup && !shop.express && !isNear) return no(4001, '收货地址超出配送范围')
  const way = shop.express && !isNear ? EXPRESS : RIDER
  if (!isPickup && !isMobile(String(sent.receiver_phone))) return refuse('请填写正确的手机号')
  if (!sent.expected_time) return refuse('请选择送达时间')
  const station = stationsOf(shop, place).find(({ id }) => id === Number(sent.pickup_station_id))
  if (shop.stations && !isPickup && !station) return refuse('请选择配送站')

  const sum = localSum(shop, lines, me, isPickup ? undefined : place)
  const fee = isPickup ? 0 : sum.fee
  if (sum.goods !== Number(sent.goods_total) || fee !== Number(sent.freight))
    return no(4006, '商品价格或者配送费发生改变')
  if (!isPickup && sum.goods < shop.least) return refuse('商品金额低于起送价')

  // the new order takes the place of one that was left unpaid
  for (const order of prescription ? localOrdersOf(me) : [])
    if (order.orderListInfo.consult_order_sn === prescription && order.orderListInfo.state === TO_PAY)
      cancelLocalOrder(order)
  for (const { sku, count, discounted } of sum.lines) {
    shopStock(shop, sku)!.left -= count
    takeDiscounted(sku.spu.id, discounted)
  }
  const order = newLocalOrder(me, shop, sum, {
    delivery: isPickup ? PICKUP : way,
    until: now() + PAY_MINUTES * 60_000,
    fee,
    sent,
    station,
    group,
  })
  const { orderNo: order_sn, orderId: order_id } = order.orderListInfo
  return answer(null, { order_sn, order_id, pay_sn: order_sn, create_time: timeText() })
}
