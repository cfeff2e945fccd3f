/*
 * Turns the first line of a submitted flash sale order into a wish, refuses it when goods, price
 * or stock do not allow it, and otherwise quotes it and has orderAsSeen create the order.
 */
import type { Call } from '../core'
import { findSku } from '../data/goods'
import { invalidLines, quote, type Wish, wishRefusal } from './checkout'
import { orderAsSeen } from './orders'
import { priceOf } from './prices'

/** An order of a flash sale. Whatever price it comes with, it costs what the slot says. */
export function commitFlashOrder(call: Call) {
  const { body, me, answer, refuse } = call
  const sent = (body.order ?? {}) as Record<string, unknown>
  const [line] = (body.order_products ?? []) as { sku: unknown; number: number; promotion_id: unknown }[]
  const sku = findSku(line?.sku)
  if (!sku) return refuse('商品不存在')
  const way = { cid: Number(line!.promotion_id) }
  const wish: Wish = { user: me, lines: [{ sku, count: line!.number }], fromCart: false, way, gift: '', power: 0 }
  // The price is looked up with the same way that the wish carries; any kind but flash ends the
  // order here.
  if (priceOf(sku, me, undefined, way).kind !== 'flash') return refuse('秒杀活动已结束')
  // A reason from wishRefusal wins over the stock message.
  const refused = wishRefusal(wish) ?? (invalidLines(wish).length ? '库存不足' : undefined)
  if (refused) return refuse(refused)
  const quotes = quote(wish)
  const created = orderAsSeen(call, wish, quotes, {
    address: String(sent.address_id),
    seen: String(sent.sk_freight_encrypt),
    messages: new Map(quotes.map(({ store }) => [store.id, String(sent.buyer_memo ?? '')])),
  })
  return answer(null, created)
}
