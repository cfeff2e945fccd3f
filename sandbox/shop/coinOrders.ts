import { newId, table } from '../core/state'
import { changeCoins } from '../data/loveCoins'
import { type User, users } from '../data/users'
import { offerPayables } from '../payments'

/* Ten love coins for one fen, once for each user who is new to the mall. */

const COINS = 10

const orders = table<{ order_sn: string; userId: string; paid: boolean }>('coinOrders', () => [])

export function orderCoins({ userId, newcomerTag }: User) {
  if (newcomerTag === 3 || orders.some(order => order.userId === userId && order.paid)) return undefined
  const order_sn = `9100000000${newId()}`
  orders.push({ order_sn, userId, paid: false })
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
