import { expect, it } from 'vitest'
import type { LocalPromotion } from '@/store/types'
import { promotionTexts, tagsOf } from './facts'

it('tells of each offer what it takes off', () => {
  const offers = [
    { type: 1, reach_money: 39, reduce_money: 5 },
    { type: 1, reach_money: 39, reduce_money: 0 },
    { type: 1, reduce_money: 5 },
    { type: 3, reach_money: null, reduce_money: 0 },
    { type: 2, timeDiscount_type: 0, timeDiscount_value: 850 },
    { type: 2, timeDiscount_type: 1, timeDiscount_value: 990 },
    { type: 3, reach_money: 59, reduce_money: 0 },
    { type: 3, reach_money: 29, reduce_money: 3 },
    { type: 9 },
  ]
  expect(promotionTexts(offers as LocalPromotion[])).toEqual(['满39减5', '8.5折起', '9.9元起', '满59免运费', '满29减3'])
  expect(promotionTexts(null)).toEqual([])
})

it('shows the main tags first, and none without them', () => {
  expect(tagsOf({ tagName: '停车场,夜诊' })).toEqual({ main: ['夜诊'], others: ['停车场'] })
  expect(tagsOf({ tagName: '停车场' })).toEqual({ main: [], others: [] })
})
