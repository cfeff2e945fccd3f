/*
 * Runs `localOrderActions` over a table of orders, each row giving a few facts, the seconds left
 * and the actions expected. `orderOf` grows the facts into a full order, so a row names only what
 * matters to its case. The actions are compared as one string, which checks their order too; an
 * empty string means that nothing is offered.
 */
import { expect, it } from 'vitest'
import { localOrderActions } from './localOrderActions'
import type { LocalOrderDetail } from './localOrders'

/**
 * `remain` is the time limit that came with the order, apart from the seconds left now, which each
 * row gives separately.
 */
interface Facts {
  state: number
  order?: object
  delivery?: object
  refund?: number
  remain?: number
}
/**
 * Delivery type 2 is the default, so orders count as not posted unless a row says otherwise.
 * Without `refund` there is no `refundInfo` at all, which the rules tell apart from a closed
 * refund.
 */
const orderOf = ({ state, order, delivery, refund, remain }: Facts): LocalOrderDetail => ({
  remainSeconds: remain,
  orderListInfo: { orderId: 1, orderNo: '1', shopId: 'S', totalMoney: 1, productList: [], state, ...order },
  deliveryInfo: { deliveryType: 2, ...delivery },
  ...(refund && { refundInfo: { refundNo: 'R', refundState: refund, refundMoney: 1 } }),
})

// In state 22 with a limit of 600, 400 seconds left allow nothing, while exactly 180 already allow
// cancelling. A closed refund (2) takes all actions away in state 25 but none in state 51.
it.each<[string, Facts, number, string]>([
  ['unpaid', { state: 10 }, 900, 'cancel toPay'],
  ['waiting for the shop', { state: 22, remain: 600 }, 400, ''],
  ['waiting for long', { state: 22, remain: 600 }, 180, 'cancel'],
  ['waiting in vain', { state: 22, remain: 600 }, 0, 'cancel'],
  ['given up by the shop', { state: 22 }, 0, 'cancel'],
  ['in a group', { state: 22, order: { group_info: {} } }, 0, ''],
  ['at a station', { state: 22, order: { enable_cancel: 1 }, delivery: { pickupStationName: 'A' } }, 0, 'cancel'],
  ['being packed', { state: 23 }, 60, ''],
  ['packed for long', { state: 23 }, 0, 'apply'],
  ['on its way', { state: 25 }, 0, 'apply confirm'],
  ['on its way, refund closed', { state: 25, refund: 2 }, 0, ''],
  ['completed', { state: 30 }, 0, ''],
  ['completed, its after-sale time runs', { state: 30 }, 600, 'apply'],
  ['completed just now', { state: 30, order: { is_apply_btn: true } }, 0, 'apply'],
  ['completed, refund closed', { state: 30, order: { is_apply_btn: true }, refund: 2 }, 0, ''],
  ['by post, not yet sent', { state: 50, delivery: { deliveryType: 1 } }, 0, ''],
  ['sent, refund asked for', { state: 51, refund: 1 }, 0, ''],
  ['sent, refund withdrawn', { state: 51, refund: 2 }, 0, 'apply confirm'],
  ['sent, nothing to give back', { state: 51, order: { no_display_after_payment: 1 } }, 0, 'confirm'],
  ['cancelled', { state: 11 }, 0, ''],
])('offers what an order allows: %s', (_, facts, seconds, actions) => {
  expect(localOrderActions(orderOf(facts), seconds).join(' ')).toBe(actions)
})
