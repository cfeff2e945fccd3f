/*
 * Lets a user fill, change and empty their cart, and see what of an old order can be bought again.
 * The handlers turn request fields into a cart line or a SKU, refusing what doesn't exist, and
 * leave the rules and the storage to `shop/cart`. Its checks hand back a refusal as a text and
 * nothing on success, so the handlers here have to pass the reason on.
 */
import { type Call, subject } from '../core'
import { findSku, fullName, pictureOf } from '../data/goods'
import { cartCount, cartLine, cartRefusal, changeLine, putIn, shownCart, takeOut } from '../shop/cart'
import { goodsPage } from '../shop/goodsPage'
import { numbers } from '../shop/lists'
import { findOrder } from '../shop/orders'

/**
 * Searches the caller's cart alone, so a `cart_id` from another cart is refused.
 */
function own({ me, text, refuse }: Call) {
  const line = cartLine(me, text('cart_id'))
  if (!line) throw refuse('购物车里没有该商品')
  return line
}
function wantedSku({ text, refuse }: Call) {
  const sku = findSku(text('goods_id'))
  if (!sku) throw refuse('商品不存在')
  return sku
}

export default subject({
  'mall member_cart/cart_list': ({ me }) => ({ ...shownCart(me), userid: me.userId }),
  'mall member_cart/cart_count': ({ me }) => ({ cart_count: cartCount(me) }),

  /** `goods_ids` holds SKUs with quantities: "200101|1,210101|2" */
  'mall member_cart/cart_add': ({ me, text, refuse }) => {
    const entries = text('goods_ids').split(',').filter(Boolean)
    const wanted = entries.map(entry => {
      const [id, count] = entry.split('|')
      const sku = findSku(id)
      if (!sku) throw refuse('商品不存在')
      return { sku, count: Number(count) }
    })
    // All entries are checked before the first goes in, so one refusal leaves the cart as it was.
    const refused = wanted.map(({ sku, count }) => cartRefusal(me, sku, count)).find(Boolean)
    if (refused) return refuse(refused)
    for (const { sku, count } of wanted) putIn(me, sku, count)
    return 1
  },
  /** Which goods of an earlier order can be bought again. */
  'mall member_cart/buy_again': ({ me, text, refuse }) => {
    const order = findOrder(me, text('order_id'))
    if (!order) return refuse('订单不存在')
    const goods = order.lines.map(({ sku: id, count }) => {
      const sku = findSku(id)!
      return { goods_id: id, goods_num: count, goods_name: fullName(sku), goods_image: pictureOf(sku) }
    })
    // The cart's own rule is asked with the quantity bought then, so goods count as available only
    // if that many can be added now. Nothing is put in.
    const isThere = ({ goods_id, goods_num }: (typeof goods)[number]) => !cartRefusal(me, findSku(goods_id)!, goods_num)
    return { success_goods: goods.filter(isThere), fail_goods: goods.filter(entry => !isThere(entry)) }
  },
  'mall member_cart/cart_edit_quantity': call => {
    const refused = changeLine(call.me, own(call), wantedSku(call), call.number('quantity'))
    return refused ? call.refuse(refused) : 1
  },
  'mall member_cart/edit_cart': call => {
    own(call).checked = call.text('cart_state') === '1'
    return 1
  },
  'mall member_cart/cart_del': call => {
    const line = own(call)
    takeOut(call.me, other => other === line)
    return 1
  },
  'mall member_cart/del_by_goods_id': ({ me, text }) => {
    // Works by SKU; ids that aren't in the cart are passed over and the answer is still 1.
    const removed = numbers(text('goods_id'))
    takeOut(me, ({ sku }) => removed.includes(sku))
    return 1
  },

  /** For the sheet in which the SKU of a line is changed. */
  'mall member_cart/get_cart_goods': call => {
    // Called for its refusal alone: the sheet opens only for a line in the caller's cart.
    own(call)
    return goodsPage(wantedSku(call), call.me, { origin: '', activity: 0, power: 0, voucher: 0 })
  },
})
