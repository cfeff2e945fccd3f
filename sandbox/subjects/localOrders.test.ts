// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { moveClock, time } from '../core/state'
import { findSku } from '../data/goods'
import { findShop, shopStock } from '../data/shops'
import { findPayable } from '../payments'
import { useSandbox } from '../testClient'

const { ask, signIn } = useSandbox()
let token = ''
beforeEach(async () => {
  // deliveries cost more late in the evening
  moveClock({ hours: 36 - time().hour() })
  token = await signIn('13800000001')
})

const home = { latitude: 39.9846, longitude: 116.4702, receiver_phone: '13800000001' }
/** two cans at the price of members, with the rider */
const wish = { shop_id: 'CW0101', goods_total: 2990, freight: 500, expected_time: '2026-12-24 10:00:00', ...home }
const can = { sku: 211001, number: 1 }
interface Answer {
  code: number
  order_sn?: string
  cannot_products?: { status: number }[]
}
/**
 * Fields of `order` replace those of a valid wish, so a test states only what differs. Without
 * products, one can is ordered.
 */
const commit = (order: object = {}, ...order_products: (typeof can)[]) =>
  ask<Answer>(
    '/order-api/order/docommit',
    { order: { ...wish, ...order }, order_products: order_products.length ? order_products : [can] },
    token,
  )
/**
 * Looked up anew at each call, so that it shows the count after the latest request.
 */
const stock = () => shopStock(findShop('CW0101')!, findSku(can.sku)!)!

it('takes the goods for an order, and has them back when it is cancelled', async () => {
  const before = stock().left
  const { order_sn } = await commit()
  expect(stock().left).toBe(before - 1)
  // Goods and freight together, 2990 + 500.
  expect(findPayable(order_sn!)).toMatchObject({ amount: 3490, state: 'open', kind: 'shop' })
  const cancel = () => ask<Answer>('/order-api/order/cancle', { order_id: order_sn }, token)
  // The elements are evaluated from left to right: the second cancel is refused, and the stock is
  // read last, which proves that the goods came back only once.
  expect([(await cancel()).code, (await cancel()).code, stock().left]).toEqual([200, 400, before])
})

it.each([
  ['another price than that of the shop', { goods_total: 1 }, 4006],
  ['a place out of reach', { latitude: 31.2, longitude: 121.5 }, 4001],
  ['a closed shop', { shop_id: 'CW0105' }, 4002],
  ['a pickup where there is none', { shop_id: 'CW0109', order_type: 3, freight: 0 }, 4008],
  ['a group that there is not', { shop_id: 'CW0103' }, 400],
])('refuses %s', async (_, order, code) => {
  expect((await commit(order)).code).toBe(code)
})

it('names the goods that a shop does not have', async () => {
  const { code, cannot_products } = await commit({}, { ...can, number: 1000 }, { sku: 251601, number: 1 })
  // The statuses follow the order of the request: 1 for the thousand cans, 3 for the other SKU.
  expect([code, cannot_products?.map(({ status }) => status)]).toEqual([4004, [1, 3]])
})

it('gives back no more than was paid', async () => {
  const apply = (refund_amount: number, quantity = 3) => {
    const refund_order_goods_data = [{ order_product_id: '0', quantity }]
    const request = { order_id: '9910009', refund_type: 1, reason: '', refund_amount, refund_order_goods_data }
    return ask<Answer>('/order-api/refund/apply', request, token)
  }
  const codes = []
  // Too much money, then too many pieces, then a right request, then the same again with nothing
  // left. The requests must run one after another, since the last depends on the third, and the
  // third on the refused ones having left no trace.
  for (const [amount, pieces] of [
    [1000, 3],
    [10, 4],
    [47.76, 3],
    [47.76, 3],
  ] as const)
    codes.push((await apply(amount, pieces)).code)
  expect(codes).toEqual([400, 400, 200, 400])
})
