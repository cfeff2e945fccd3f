/*
 * Checks the words for an order's state, the amount of its next payment, the start of the balance
 * payment and the number given to payment. The cases are bare records passed straight to the
 * domain functions, and the two presale fixtures differ only in whether the deposit is paid. Each
 * test runs on a frozen clock.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { dueNow, payNumber } from './amounts'
import type { MallOrder } from './mallOrders'
import { orderStateText } from './orderStates'
import { isBalanceOpen } from './presale'

// Opening times are compared with Date.now(), so the clock must stand still for an exact boundary.
beforeEach(() => void vi.useFakeTimers({ now: 1_800_000_000_000 }))
afterEach(() => void vi.useRealTimers())

const pre_info = { deposit: '30.00', rest: '70.00' }
const paid = { ...pre_info, is_pay_deposit: 1 } as const

it.each<[string, Partial<MallOrder>, text: string, due: string]>([
  ['an ordinary order', {}, '待付款', '95.00'],
  ['a presale without its deposit', { activity_type: 1, pre_info }, '待付款', '30.00'],
  ['a presale with its deposit', { activity_type: 1, pre_info: paid }, '待付尾款', '70.00'],
  [
    'a presale whose rest nobody paid',
    { activity_type: 1, pre_info: paid, state_desc: '已完成' },
    '未付尾款，交易结束',
    '70.00',
  ],
])('tells state and next payment of %s', (_, order, text, due) => {
  // The row is spread last so that its own state_desc replaces the default.
  const record = { state_desc: '待付款', order_amount: '95.00', ...order }
  // dueNow ignores state_desc, so even the closed presale reports its rest of 70.00.
  expect([orderStateText(record), dueNow(record)]).toEqual([text, due])
})

it('names an after-sale request only where it is wanted', () => {
  const order = { state_desc: '待发货', order_state: '20', if_lock: 1 } as const
  expect([orderStateText(order), orderStateText(order, { withRefund: true })]).toEqual(['待发货', '(退款/退货)'])
  // A lock counts only above order_state 10, so the unpaid order keeps its plain state.
  expect(orderStateText({ ...order, order_state: '10' }, { withRefund: true })).toBe('待发货')
})

it('opens the payment of the rest on its first second, or at once without one', () => {
  // Seconds become milliseconds: 1,800,000,000 equals the frozen now and is open, one second more
  // is not, and a missing date counts as 0.
  const open = [1_800_000_000, 1_800_000_001, undefined].map(rest_begin_date_int =>
    isBalanceOpen({ pre_info: { ...pre_info, rest_begin_date_int } }),
  )
  expect(open).toEqual([true, false, true])
})

it('gives payment the number that it knows', () => {
  const numbers = [undefined, '0', '77'].map(datacenter_order_sn => payNumber({ datacenter_order_sn, order_sn: '6' }))
  expect(numbers).toEqual(['6', '6', '77'])
})
