/*
 * Checks the order, names and level labels that `readEquities` gives, with an own level and
 * without one.
 */
import { expect, it } from 'vitest'
import { readEquities } from './equities'

it('orders the equities by what they mean to the member', () => {
  const sent = [
    { id: 1, equity_name: '线下活动（即将上线）', equity_level: '6' },
    { id: 2, equity_name: '新人礼包', equity_level: '0' },
    { id: 3, equity_name: '包邮特权', equity_level: ',2,3,' },
  ]
  // Level 3 has no name here, so its label is the bare "V3".
  const names = [{ level_id: 2, level_name: '白银会员' }]
  const own = readEquities(sent, names, '3')
  expect(own.map(({ name }) => name)).toEqual(['包邮特权', '新人礼包', '线下活动'])
  expect(own[0]!.levels).toEqual(['V2 白银会员', 'V3'])
  // Without an own level, ids 2 and 3 tie and keep the order sent.
  expect(readEquities(sent, names).map(({ id }) => id)).toEqual([2, 3, 1])
})
