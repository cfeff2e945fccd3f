/*
 * Takes a purchase through two steps, pricing and ordering. Both rebuild the wish from the call
 * and stop at the same refusals, so the second does not rely on the first having run. Pricing
 * returns a stamp of its quotes, which the app sends back; ordering quotes afresh and hands the
 * new quotes and the stamp to orderAsSeen. Stock, help, group and vouchers are checked before
 * that, so a refusal there leaves no order.
 */
import { subject } from '../core'
import { bundles } from '../data/promotions'
import { findVoucher } from '../data/vouchers'
import {
  addressOf,
  deliveries,
  firstOrder,
  invalidLines,
  quote,
  readWish,
  shownStore,
  stamp,
  type StoreQuote,
  type Wish,
  wishRefusal,
} from '../shop/checkout'
import { parts } from '../shop/goodsPage'
import { canJoin, isGroupOpen } from '../shop/groups'
import { orderAsSeen } from '../shop/orders'
import { priceOf } from '../shop/prices'
import { yuan } from '../shop/records'

/** A refusal with a button that leads the buyer back to the cart or the goods. */
const sendBack = (error: string, { fromCart }: Wish) =>
  fromCart ? { error, action: 5, action_text: '返回修改' } : { error, action: 2, action_text: '重新选择' }

/** The kinds of vouchers in "901|1|10.00,906|2|20.00": kind, store and amount. The amounts that the app sends are ignored. */
const sentVouchers = (text: string) =>
  text
    .split(',')
    .filter(Boolean)
    .map(entry => Number(entry.split('|')[0]))

/** "1|请放门口,2|请放门口," */
const sentMessages = (text: string) =>
  new Map(text.split(',').map(entry => [Number(entry.split('|')[0]), entry.split('|')[1] ?? ''] as const))

export default subject({
  'mall member_buy/buy_step1': call => {
    const wish = readWish(call)
    const refused = wishRefusal(wish)
    if (refused) return sendBack(refused, wish)
    const quotes = quote(wish)
    const address = addressOf(call.me, call.text('address_id'))
    const { spu } = wish.lines[0]!.sku
    // Turns the quotes into an object keyed by store id: totals of 13060 and 19600 for stores 1
    // and 2 are shown as { 1: '130.60', 2: '196.00' }.
    const byStore = <T>(read: (part: StoreQuote) => T) =>
      Object.fromEntries(quotes.map(part => [part.store.id, read(part)]))
    // The stamp goes out under two names, and setting userId to undefined keeps it out of the JSON
    // of the address.
    return {
      weixin_mini_openid: call.me.openId,
      child_product_list: wish.lines.length === 1 && bundles.has(spu.id) ? parts(spu) : [],
      address_info: address ? { ...address, userId: undefined, address: address.map_address + address.house_info } : [],
      store_cart_list: byStore(part => shownStore(part, wish)),
      store_final_total_list: byStore(({ total }) => yuan(total)),
      order_amount: yuan(quotes.reduce((sum, { total }) => sum + total, 0)),
      address_api: { content: byStore(({ freight }) => yuan(freight)), offpay_hash: 'o', offpay_hash_batch: 'b' },
      vat_hash: stamp(quotes),
      sk_freight_encrypt: stamp(quotes),
      first_order: firstOrder(call.me),
      cycle_info: wish.way.periods ? deliveries(wish.way.periods, 30) : [],
    }
  },

  'mall member_buy/buy_step2': call => {
    const { text, refuse, me } = call
    const wish = readWish(call)
    const refused = wishRefusal(wish)
    if (refused) return sendBack(refused, wish)
    const missing = invalidLines(wish)
    // Answered with the list of lines and not as a refusal, so that the app can tell which goods
    // are missing.
    if (missing.length) return { is_stock: 1, datas: [missing] }
    const { sku } = wish.lines[0]!
    // The wish names a help request, but another kind of price applies to the goods. Stopping here
    // gives the buyer that reason in place of an order at the other price.
    if (wish.way.help && priceOf(sku, me, undefined, wish.way).kind !== 'help') return refuse('助力补贴活动已结束')
    if (text('pin_head_order_sn') && !canJoin(text('pin_head_order_sn'), me)) return refuse('团已取消')

    const chosen = sentVouchers(text('voucher'))
    const quotes = quote(wish, chosen)
    // Each quote holds at most one voucher. If two are sent and only one store could use its own,
    // 1 is less than 2 and the order is refused, so a discount is not dropped silently.
    if (quotes.filter(({ voucher }) => voucher).length < chosen.length)
      return refuse(`优惠券“${findVoucher(chosen[0])?.title ?? ''}”不可用，请重新选择`)
    return orderAsSeen(call, wish, quotes, {
      address: text('address_id'),
      seen: text('vat_hash'),
      messages: sentMessages(text('pay_message')),
      interval: call.number('delivery_interval', 30),
      joined: text('pin_head_order_sn'),
      gid: call.number('gid'),
    })
  },

  'mall member_buy/getPinOrderStatus': ({ me, text, refuse }) =>
    isGroupOpen(text('pin_head_order_sn'), me) ? 1 : refuse('团已取消'),

  'mall goods/cycleDeliveryList': ({ number }) => deliveries(number('cycle_num', 1), number('delivery_interval', 30)),
  'mall member_index/editMemberInfo': () => 1,
})
