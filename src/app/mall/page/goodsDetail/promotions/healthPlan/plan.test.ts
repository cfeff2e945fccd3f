import { expect, it } from 'vitest'
import { everyDayPrice, placeOf } from './plan'

it('finds an SKU among the plans', () => {
  const kind = (name: string, ...skus: number[]) => ({
    name,
    children: skus.map(skuid => ({ skuid, name: String(skuid), type: 'cm' })),
  })
  const plans = { cat: [kind('套餐', 11, 12), kind('驱虫', 13, 14)], dog: [kind('套餐', 21)] }
  expect(placeOf(plans, '14')).toEqual({ kinds: plans.cat, kind: 1, stage: 1 })
  expect([placeOf(plans, 99), placeOf(null, 14)]).toEqual([undefined, undefined])
})

it.each([
  ['365.00', '仅1.00/天'],
  ['292.00', '仅0.80/天'],
  ['99.00', '仅0.27/天'],
])('%s yuan a year are %s', (price, text) => expect(everyDayPrice(price)).toBe(text))
