import { type Call, subject } from '../core'
import { findSku } from '../data/goods'
import { canJoin } from '../shop/groups'
import { priceOf, refusalOf, type Way } from '../shop/prices'
import { placeServiceOrder } from '../shop/serviceOrders'

/* Buying a service, which the buyer redeems in a hospital. */

/** The app then offers to buy without the offer. */
const WITHOUT_OFFER = 401
const NEWCOMER = 2

function readWish({ me, text, number, refuse }: Call) {
  const sku = findSku(text('cart_id') || text('goods_id'))
  if (!sku?.spu.service) throw refuse('商品不存在')
  const count = number('quantity', 1)
  const way: Way = { group: number('pintuan') === 1 }
  const refused = refusalOf(sku, count, me, undefined, way)
  if (refused) throw refuse(refused)
  const joined = text('pin_head_order_sn')
  if (joined && !canJoin(joined, me)) throw refuse('团已取消')
  return { sku, count, way, group: way.group ? { gid: number('gid'), joined } : undefined }
}

export default subject({
  'mall member_vr_buy/buy_step1': call => {
    const { sku, way } = readWish(call)
    if (call.number('activity_type') === NEWCOMER && priceOf(sku, call.me, undefined, way).kind !== 'newcomer')
      return call.refuse('您已享受过新人专享价，可以原价购买', 400, { action: WITHOUT_OFFER })
    return {}
  },

  'mall member_vr_buy/buy_step3': call => {
    const order = placeServiceOrder(call.me, readWish(call))
    if (!order) return call.refuse('库存不足')
    return { order_id: order.order_id, order_sn: order.order_sn, can_pay_by_card: 1 }
  },
})
