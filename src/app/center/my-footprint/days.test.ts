/*
 * Checks the grouping by day against a fixed time, so that today and yesterday do not depend on
 * when the test runs.
 */
import { expect, test } from 'vitest'
import { readTime } from '@/utils/dates'
import { byDay, isOnSale } from './days'

test('footprints stand under their days, and goods off the shelf are known', () => {
  const step = (date: string, up_down?: number) => ({ date, up_down, sku_id: 1, product_name: '' })
  // The last step joins the group of the first, which stays in front.
  const steps = [step('2026-05-07', 1), step('2026-05-06', 10), step('2023-01-05'), step('2026-05-07', 0)]
  const days = byDay(steps, readTime('2026-05-07 09:00'))
  expect(days.map(({ title, list }) => [title, ...list.map(isOnSale)])).toEqual([
    ['今天', true, false],
    ['昨天', false],
    ['2023-01-05', false],
  ])
})
