// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { reset } from '../core'
import { cardChanges, valueCards } from '../data/valueCards'
import { giveBack, leftOf, type Payable, payFor } from '.'

/**
 * Copies the numbers out of the cards, so a later change to a card leaves an earlier result as it
 * was.
 */
const balances = () => valueCards.slice(0, 2).map(({ corpus_balance }) => corpus_balance)
const payable = { userId: '', kind: 'mall', title: '', state: 'open', paid: () => undefined } as const

/** Two orders of one checkout, which two value cards pay. */
const both: Payable = {
  ...payable,
  orderSn: 'a',
  amount: 8000,
  parts: [
    { order: 'a', amount: 5000 },
    { order: 'b', amount: 3000 },
  ],
}
/**
 * `payFor` fills the orders in turn: `a` takes 5000 from card 7001, then `b` takes the remaining
 * 1000 from it and 2000 from 7002. The expected entries below rest on this split.
 */
const shares = new Map([
  [7001, 6000],
  [7002, 2000],
])

let before: number[] = []
// The balances are read after the reset but before the payment, so `before` is what a full return
// must restore.
beforeEach(() => {
  reset()
  before = balances()
  payFor(both, 'card', shares)
})

// `asked` holds one call of `giveBack` each, in fen, where undefined asks for all that is left;
// the entries are in yuan.
it.each<[string, string, asked: (number | undefined)[], left: number, entries: [card: number, yuan: number][]]>([
  ['some of it', 'a', [1200], 3800, [[7001, 12]]],
  ['all of it', 'a', [undefined], 0, [[7001, 50]]],
  ['no more than it took', 'a', [9900], 0, [[7001, 50]]],
  [
    'what is left, and then nothing',
    'a',
    [1200, undefined, 5000],
    0,
    [
      [7001, 12],
      [7001, 38],
    ],
  ],
  [
    'what two cards paid to both',
    'b',
    [2500],
    500,
    [
      [7002, 20],
      [7001, 5],
    ],
  ],
  ['nothing for an order that was not paid', 'c', [100], 0, []],
])('an order gives back %s', (_, order, asked, left, entries) => {
  const old = cardChanges.length
  for (const fen of asked) giveBack(order, fen)
  expect(leftOf(order)).toBe(left)
  // New changes stand at the front of the list, so the added ones are cut off there and reversed
  // into the order in which they happened.
  const added = cardChanges.slice(0, cardChanges.length - old).reverse()
  expect(added.map(({ card_id, corpus_change }) => [card_id, corpus_change])).toEqual(entries)
})

it('the cards are as before when both orders have given everything back', () => {
  expect(balances()).not.toEqual(before)
  giveBack('a')
  giveBack('b')
  expect(balances()).toEqual(before)
})

it('each stage of a presale keeps its own account', () => {
  for (const [stage, amount, method] of [
    ['deposit', 2000, 'alipay'],
    ['rest', 9000, 'wechat'],
  ] as const)
    payFor({ ...payable, orderSn: 'p', amount, parts: [{ order: 'p', amount, stage }] }, method)
  // The latest payment goes back first: 9000 of the rest, then 500 of the deposit, which keeps
  // 1500.
  giveBack('p', 9500)
  expect([leftOf('p', 'deposit'), leftOf('p', 'rest')]).toEqual([1500, 0])
})
