/*
 * Pins down which buttons an order in a list offers, where a tap on it leads, and until when it
 * can be paid. Order state and consultation state are read together, so the same order state
 * appears with several consultation states.
 */
import { expect, it } from 'vitest'
import { cardActions, destinationOf } from './consultOrderActions'
import { payDeadline } from './consultOrders'

/**
 * With these values an ended order gets all three of its buttons; a row overrides what should take
 * some away, such as type 1, which is free and so loses refund and again.
 */
const held = { consult_type: 3, amount: 9900, doctor_code: 'V1', is_transfer: 0, is_evaluate: 1 }
const names = (order: object) => cardActions({ ...held, ...order }).map(({ name }) => name)

it.each([
  [{ order_state: 10, consult_state: 2 }, ['cancel', 'pay']],
  [{ order_state: 20, consult_state: 2 }, ['cancel']],
  [{ order_state: 20, consult_state: 4 }, []],
  [{ order_state: 20, consult_state: 5 }, ['refund', 'again', 'evaluate']],
  [{ order_state: 30, consult_type: 1 }, ['evaluate']],
  [{ order_state: 30, amount: 0, is_evaluate: 2, is_transfer: 1 }, []],
  [{ order_state: 1, consult_state: 6 }, ['again']],
  [{ order_state: 4047, consult_state: 5 }, ['again']],
  [{ order_state: 4042, consult_state: 5 }, ['appeal']],
  [{ order_state: 4041, consult_state: 5 }, []],
])('offers for an order with %o: %j', (order, actions) => expect(names(order)).toEqual(actions))

it('leads to the waiting room, the chat, the reason of a refusal, or the order', () => {
  const destinations = [
    [20, 2],
    [20, 4],
    [4042, 5],
    [30, 5],
  ].map(([order_state, consult_state]) => destinationOf({ order_state, consult_state }))
  expect(destinations).toEqual(['waiting', 'chat', 'remark', 'detail'])
})

it('counts the time to pay on the clock of the service', () => {
  const order = { order_state: 10, create_time: '2026-05-06 10:00:00' }
  // With `now` at 0 the result is the time left: 900,000 ms less the 300,000 gone by. At 15:01 it
  // would be -1,000, hence undefined.
  expect(payDeadline({ ...order, real_time: '2026-05-06 10:05:00' }, 0)).toBe(600_000)
  expect(payDeadline({ ...order, real_time: '2026-05-06 10:15:01' }, 0)).toBeUndefined()
})
