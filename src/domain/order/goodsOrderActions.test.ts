/*
 * Checks which buttons an order offers, which icon its state gets and what the goods of a presale
 * cost. Every case starts from the same unpaid, unsplit order without a presale and overrides only
 * the fields that matter, so changing that base shifts all rows.
 */
import { expect, it } from 'vitest'
import { stateIcon } from '@/components/order/stateIcon'
import { balanceOfGoods } from './amounts'
import { goodsOrderActions } from './goodsOrderActions'
import type { MallOrder } from './mallOrders'

/**
 * The cast lets a case leave out required fields; code under test that starts to read another one
 * gets undefined here.
 */
const order = (fields: Partial<MallOrder>) =>
  ({ order_father: '0', order_state: '10', state_desc: '待付款', activity_type: 0, ...fields }) as MallOrder
/**
 * Texts keep the order of the buttons, so the rows also fix their sequence.
 */
const texts = (fields: Partial<MallOrder>, refund?: { state: number }) =>
  goodsOrderActions(order(fields), refund).map(({ text }) => text)

it.each<[what: string, fields: Partial<MallOrder>, refund: number, buttons: string[]]>([
  ['to pay', {}, 0, ['取消订单', '付款']],
  ['a presale with its deposit paid', { activity_type: 1, pre_info: { is_pay_deposit: true } }, 0, ['支付尾款']],
  [
    'shipped',
    { state_desc: '待收货', order_state: '30', if_receive: 1, if_delay: 1, if_deliver: 1 },
    0,
    ['延长收货', '查看物流', '确认收货'],
  ],
  [
    'paid and split',
    { state_desc: '待发货', order_state: '20', order_father: '7', if_refund_cancel: 1 },
    0,
    ['申请退款'],
  ],
  [
    'all deliveries of a period purchase',
    { state_desc: '待发货', order_state: '20', order_father: '7', is_head: '1', if_deliver: 1, if_refund_cancel: 1 },
    0,
    ['申请退款'],
  ],
  ['being refunded', { state_desc: '待发货', order_state: '20' }, 1, ['退款中']],
  ['cancelled', { state_desc: '已取消', order_state: '0' }, 0, ['再次购买']],
])('an order %s offers what can be done', (_, fields, state, buttons) => {
  // A 0 in the row means that no refund is passed. Both refund actions read 申请退款, so the period
  // row expects exactly one of them, and no logistics button despite if_deliver.
  expect(texts(fields, state ? { state } : undefined)).toEqual(buttons)
})

it('shows an order as held only once it was paid', () => {
  expect(stateIcon(order({ if_lock: 1 }))).toBe('clock')
  expect(stateIcon(order({ if_lock: 1, order_state: '20', state_desc: '待发货' }))).toBe('refund')
})

it('tells what the goods of a presale cost beyond the deposit', () => {
  // 179.9 + 20.00 voucher - 8.00 freight = 191.90, padded to two decimals.
  const presale = { pre_info: { rest: '179.9' }, voucher_price: '20.00', shipping_fee: '8.00' }
  expect(balanceOfGoods(order(presale))).toBe('191.90')
})
