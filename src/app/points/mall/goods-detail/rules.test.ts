import { expect, it } from 'vitest'
import type { PointsGoods } from '@/utils/services/points'
import { rulesOf } from './rules'

const textsOf = (goods: Partial<PointsGoods>) => rulesOf({ id: 1, ...goods }).map(([, text]) => text)

it.each([
  [1, [3, 1, 2], 'VIP1-VIP3可兑换'],
  [1, [0, 5, 2], 'VIP0/VIP2/VIP5可兑换'],
  [2, [5, 5], 'VIP5可兑换'],
  [1, [], 'VIP0-VIP8可兑换'],
  [1, null, 'VIP0-VIP8可兑换'],
  [2, null, ''],
  [0, [3], '不限制'],
])('tells who can have goods: %s %j', (limit_mgrade, user_level_ids, text) =>
  expect(textsOf({ limit_mgrade, user_level_ids })[2]).toBe(text),
)

it('tells how often and when', () => {
  const [count, time] = textsOf({ is_limit: 1, limit_num: 2, start_time: '2026-01-02 08:00:00', end_time: 1782000000 })
  expect([count, time]).toEqual(['每人最多兑换2个', '2026-01-02—2026-06-21'])
  expect(textsOf({ is_limit: 1, limit_num: 0, start_time: '2026-01-02' }).slice(0, 2)).toEqual(['-', '不限制'])
})
