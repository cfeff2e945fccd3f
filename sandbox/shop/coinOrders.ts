/*
 * Sells a fixed pack of love coins to newcomers. orderCoins hands out an order number; the handler
 * given to offerPayables later finds the order by that number and, on payment, marks it paid,
 * credits the coins and tags the buyer. Both work on the shared orders table.
 */
import { newId, table } from '../core/state'
import { changeCoins } from '../data/loveCoins'
import { type User, users } from '../data/users'
import { offerPayables } from '../payments'
import { isNewcomer } from './prices'

/* Ten love coins for one fen, once for each user who is new to the mall. */

const COINS = 10

const orders = table<{ order_sn: string; userId: string; paid: boolean }>('coinOrders', () => [])

export function orderCoins(user: User) {
  const { userId } = user
  const known = orders.find(order => order.userId === userId)
  if (!isNewcomer(user) || known?.paid) return undefined
  // An unpaid order is used again, so asking twice gives the same number.
  const order_sn = known?.order_sn ?? `9100000000${newId()}`
  if (!known) orders.push({ order_sn, userId, paid: false })
  return { order_sn, order_id: order_sn }
}

offerPayables(number => {
  const order = orders.find(({ order_sn }) => order_sn === number)
  if (!order) return undefined
  return {
    orderSn: order.order_sn,
    userId: order.userId,
    kind: 'mallVr',
    title: `${COINS}枚爱心币`,
    amount: 1,
    state: order.paid ? 'paid' : 'open',
    paid() {
      order.paid = true
      const buyer = users.find(({ userId }) => userId === order.userId)!
      changeCoins(buyer, COINS, '新人1分钱购买')
      buyer.newcomerTag = 3
    },
  }
})
