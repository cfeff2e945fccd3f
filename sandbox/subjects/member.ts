/*
 * Ties membership cards to service orders and answers requests about cards, codes, levels and
 * newcomers. Loading the module registers two listeners: a paid order for a kind of card enters
 * cards for the buyer, and an ended order closes them along with their gifts. The listeners meet
 * only through order numbers, so the numbering in the first is what the second relies on.
 */
import { subject } from '../core'
import {
  activeCardsOf,
  cardCodes,
  cardKinds,
  cardOrders,
  cardsOf,
  enterCard,
  isExpired,
  levelOf,
  levels,
} from '../data/cards'
import { goodsOrders } from '../data/orders'
import { storeCoupons } from '../data/storeCoupons'
import { endOrder } from '../shop/orders'
import { isNewcomer } from '../shop/prices'
import { whenServiceEnded, whenServicePaid } from '../shop/serviceOrders'

whenServicePaid(({ userId, goods_id, goods_num, order_sn, order_amount }) => {
  const kind = cardKinds.find(({ sku_id }) => sku_id === goods_id)
  if (!kind) return
  // The price of one card in hundredths: an amount of 199.00 for 2 pieces gives 9950.
  const amount = Math.round((Number(order_amount) * 100) / Number(goods_num))
  // Three pieces of order 500 get the numbers 500, 5002 and 5003. They share the beginning by
  // which the other listener finds them.
  for (let piece = 1; piece <= Number(goods_num); piece++)
    enterCard(userId, kind.id, { amount, order_sn: piece === 1 ? order_sn : `${order_sn}${piece}` })
})

// a card that was given back takes along what came with it, unless that was used or sent
whenServiceEnded(({ order_sn }) => {
  // each further card of one order has a digit more in its number
  for (const card of cardOrders.filter(card => card.order_sn.startsWith(order_sn))) {
    card.order_state = 0
    // `because` holds the number of the single card, not of the whole purchase, so gifts are
    // matched card by card.
    for (const order of goodsOrders) if (order.because === card.order_sn && order.state === 20) endOrder(order)
    for (const coupon of storeCoupons) if (coupon.card === card.order_sn && coupon.status === 1) coupon.status = 3
  }
})

export default subject({
  'GET /customer-api/vip/card/info': ({ user, number, text }) => {
    const cards = activeCardsOf(user)
    const own = cards.find(order => order.order_sn === text('order_sn')) ?? cards[0]
    // type 1 asks for a card on sale, whichever card the user has
    const wanted = number('type') === 1 ? undefined : own?.t_id
    // The type of the user's card comes first, then the `id` asked for, then the first kind, so
    // there is a kind to show even for an unknown id.
    const kind = cardKinds.find(({ id }) => id === (wanted ?? number('id', 1))) ?? cardKinds[0]!
    const notices_list = [
      { user_name: '陈**', last_time: 12 },
      { user_name: '王**', last_time: 85 },
      { user_name: '赵**', last_time: 240 },
    ]
    return { ...kind, notices_list, order_sn: own?.order_sn ?? '', vip_card_state: own ? 1 : 0 }
  },

  'GET /customer-api/vip/order/list': ({ me, number }) =>
    (number('expiry') === 1 ? activeCardsOf(me) : cardsOf(me)).map(order => ({
      ...order,
      is_expiry: isExpired(order) ? 1 : 0,
    })),

  'POST /order-api/card/new-by-code': ({ me, text, refuse }) => {
    // Input is trimmed and put in upper case, so codes in the table must be in upper case to be
    // found.
    const known = cardCodes.find(({ code }) => code === text('code').trim().toUpperCase())
    if (!known) return refuse('兑换码不存在，请核对后再输入')
    if (known.userId) return refuse('兑换码已被使用')
    // The code is marked with its user before the card is entered; a second attempt stops at the
    // check above.
    known.userId = me.userId
    enterCard(me.userId, known.t_id)
    return null
  },

  'GET /customer-api/member/health/val': ({ me, answer }) => {
    const level = levelOf(me.healthValue)
    // `level_id` serves as the index into `levels`, so the list must stay in that order. At the
    // top level there is no next one, and both values in the answer are equal.
    const next = levels[level.level_id + 1] ?? level
    return answer(null, {
      health_val: me.healthValue,
      current_level: level.level_id,
      current_level_name: level.level_name,
      current_level_val: level.health_val,
      next_level_val: next.health_val,
    })
  },

  // `message` holds the switch in place of a text.
  'GET /product-api/product/global-switch/get': ({ answer }) => answer(null, { message: '1' }),

  'mall connect/getTavroLoginInfoNew': ({ me, token }) => ({
    key: token,
    userid: me.userId.slice(1),
    username: me.userName,
  }),
  // visitors count as new
  'mall member_account/newcomer_tag': ({ user }) => ({ newcomer_tag: isNewcomer(user) ? 1 : 3, activity_exist: 1 }),
  'mall openapi/isCheckVoucher': ({ me }) => ({ show: isNewcomer(me) ? 1 : 0 }),
})
