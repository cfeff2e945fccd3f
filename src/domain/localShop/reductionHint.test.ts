/*
 * Checks the hint for the next full reduction, or for the one reached when no higher tier is left.
 */
import { expect, it } from 'vitest'
import { reductionHint } from './reductionHint'

/**
 * The tiers rise, since the first one above the sum is taken as the next.
 */
const tiers = [
  { type: 2 },
  { type: 1, reach_money: 30, reduce_money: 5 },
  { type: 1, reach_money: 60, reduce_money: 12 },
]
const reached = [{ reachMoney: 30, reduceMoney: 5 }]
const line = (price: string, num: number, ...types: number[]) => ({
  id: price,
  sku_id: price,
  price,
  num,
  promotion: types.map(type => ({ type })),
})

// 3 × 15.10 is 45.30, so 14.7 are missing to 60; the 99 does not count without a promotion of type
// 1.
it.each([
  ['再买14.7元减免12元', [line('15.10', 3, 1), line('99', 1)], reached],
  ['再买30元减免5元', [line('99', 1, 2)], undefined],
  ['已满30元减免5元', [line('30.10', 2, 1)], reached],
  ['', [line('30.10', 2, 1)], []],
  // it was taken off the shelf
  ['再买20元减免5元', [line('10', 1, 1), { ...line('25', 1, 1), isInvalid: 0 }], []],
])('says "%s"', (text, lines, list) => {
  expect(reductionHint(tiers, lines, list)).toBe(text)
})
