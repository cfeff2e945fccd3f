import { expect, it } from 'vitest'
import { firstToShow, type SaleSession, soldShare } from './sale'

const sessions = (...states: number[]) => states.map(status => ({ status }) as SaleSession)

it.each([
  [[3, 1, 2], 1],
  [[3, 2, 1], 1],
  [[3, 3, 3], 2],
  [[], 0],
])('of sessions in the states %j number %i comes first', (states, index) => {
  expect(firstToShow(sessions(...states))).toBe(index)
})

it.each([
  [8, 5, 37],
  [1000, 1, 99],
  [8, 8, 0],
  [8, -1, 100],
  [0, 0, 0],
])('of %i pieces with %i left %d%% are sold', (stock_total, stock_surplus, share) => {
  expect(soldShare({ stock_total, stock_surplus })).toBe(share)
})
