import { expect, it } from 'vitest'
import { soldShare } from './sale'

it.each([
  [8, 5, 37],
  [1000, 1, 99],
  [8, 8, 0],
  [8, -1, 100],
  [0, 0, 0],
])('of %i pieces with %i left %d%% are sold', (stock_total, stock_surplus, share) => {
  expect(soldShare({ stock_total, stock_surplus })).toBe(share)
})
