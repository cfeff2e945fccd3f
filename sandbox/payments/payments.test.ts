// @vitest-environment node
import { expect, test } from 'vitest'
import { moveClock } from '../core'
import { findPayment, settle } from '.'
import { useSandbox } from '../testClient'

const { ask, signIn } = useSandbox()
const [goods, local] = ['9900001', '9900004']
const password = 'e10adc3949ba59abbe56e057f20f883e'
/**
 * `handle` joins `act` and `op` to the name `member_payment/wx_xcx_pay`, by which it finds the
 * handler.
 */
const begin = '/mobile/index.php?act=member_payment&op=wx_xcx_pay'

interface Begun {
  code: number
  datas: { order_id: string; error?: string }
}

// The refused attempts come first and share one payment, so the unchanged balance after them
// proves that none took money and the later success proves that none used the payment up.
test('cards pay what the order costs, once, and only for its owner', async () => {
  const token = await signIn('13800000001')
  const stranger = await signIn('13800000002')
  const balance = async () =>
    (await ask<{ data: { balance: number } }>('/pay/card/balance', undefined, token)).data.balance
  const order = { pay_sn: goods, trans_type: 8 }
  // `beginPayment` refuses another user's order with the same message as an unknown number.
  expect(await ask<Begun>(begin, order, stranger)).toMatchObject({ code: 400 })

  const { datas } = await ask<Begun>(begin, order, token)
  const payment = {
    order_sn: datas.order_id,
    pay_pwd: password,
    cards: [{ card_id: 7001, pay_money: 8990 }],
    finance_code: '',
  }
  expect(await ask('/pay/card/pay', payment, stranger)).toMatchObject({ code: 400 })
  expect(await ask('/pay/card/pay', { ...payment, pay_pwd: 'x' }, token)).toMatchObject({ code: 4012 })
  // a card of one hospital pays nothing in the mall
  for (const card of [
    { card_id: 7003, pay_money: 8990 },
    // nor does a card pay anything but what its owner has seen
    { card_id: 7001, pay_money: 1 },
  ])
    expect(await ask('/pay/card/pay', { ...payment, cards: [card] }, token)).toMatchObject({ code: 400 })
  expect(await balance()).toBe(1280.5)

  expect(await ask('/pay/card/pay', payment, token)).toMatchObject({ code: 200 })
  // Repeating a finished payment answers with success but takes nothing: 1280.5 less 89.9 once is
  // 1190.6.
  expect(await ask('/pay/card/pay', payment, token)).toMatchObject({ code: 200 })
  expect(await balance()).toBe(1190.6)
  // A new attempt, unlike the repeated one, is refused, because the order itself is no longer
  // open.
  expect((await ask<Begun>(begin, order, token)).datas.error).toBe('订单已支付，请勿重复支付')
})

// Both ways to pay share one payment: the pay app gets its bill first, then a card settles the
// same `order_id`. The bill is still there afterwards, so the refusal has to come from the state
// of the payment and its order.
test('an order that cards have paid takes no second payment from a pay app', async () => {
  const token = await signIn('13800000001')
  const { data: request } = await ask<{ data: object }>(
    '/order-api/order/pay/standard',
    { order_no: local, order_type: 1 },
    token,
  )
  const { data } = await ask<{ data: { details: { order_id: string; wx_js_app: { jsAppUrl: string } } } }>(
    '/pay/pay-api/pay',
    { ...request, trans_type: 11 },
    token,
  )
  const { order_id, wx_js_app } = data.details
  // The card that was refused for the mall order above can pay this local one.
  const cards = [{ card_id: 7003, pay_money: 4650 }]
  expect(await ask('/pay/card/pay', { order_sn: order_id, pay_pwd: password, cards }, token)).toMatchObject({
    code: 200,
  })
  expect(await ask('/sandbox/pay', { reference: wx_js_app.jsAppUrl })).toEqual({ message: 'no longer due' })
})

// `beginPayment` continues an earlier attempt only for the same number, so paying by `pay_sn` and
// by `order_sn` gives two payments for one deposit. Both are begun before either is settled, and
// so both hold the amount of the deposit.
test('a second payment of a deposit does not pay the rest', async () => {
  const token = await signIn('13800000001')
  const mall = async (op: string, body: Record<string, unknown>) =>
    (await ask<{ datas: Record<string, string> }>(`/mobile/index.php?act=${op}`, body, token)).datas
  const wish = { cart_id: '200301|1', address_id: '4001' }
  // The second step of the purchase needs the `vat_hash` that the first one returns.
  const { vat_hash } = await mall('member_buy&op=buy_step1', wish)
  const { pay_sn, order_sn } = await mall('member_buy&op=buy_step2', { ...wish, vat_hash })
  const payments = []
  for (const number of [pay_sn, order_sn])
    payments.push(await mall('member_payment&op=wx_xcx_pay', { pay_sn: number, trans_type: 8 }))
  const [first, second] = payments.map(({ order_id }) => findPayment(order_id!)!)
  expect(settle(first!, 'wechat')).toBe(true)
  moveClock({ days: 7 })
  // This payment has no method yet, so that check in `dueOrder` does not stop it; the order's
  // state or its amount does. An open rest with another amount than the deposit is not paid by it.
  expect(settle(second!, 'wechat')).toBe(false)
})
