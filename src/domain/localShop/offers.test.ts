/*
 * Checks the three texts that `offersOf` makes of a shop's promotions, and that a missing list
 * gives empty ones.
 */
import { expect, it } from 'vitest'
import { offersOf } from './offers'

const off = (type: number, reach_money: number, reduce_money: number) => ({ type, reach_money, reduce_money })
const rate = (value: number) => ({ type: 2, timeDiscount_type: 0, timeDiscount_value: value })
const price = (value: number) => ({ type: 2, timeDiscount_type: 1, timeDiscount_value: value })

it('sums up what a shop offers', () => {
  // Any rate beats a fixed price: 850 is the lowest rate and gives 8.5折, although 100 is the
  // smaller number.
  expect(offersOf({ promotion: [off(1, 30, 5), rate(850), off(1, 60, 12), price(100), rate(900)] })).toEqual({
    reduction: '满30减5；满60减12',
    discount: '8.5折起',
    delivery: '',
  })
  // Without rates the lowest price counts, 990 fen. A reduction of 0 on delivery reads as free
  // delivery.
  expect(offersOf({ promotion: [price(1290), off(3, 39, 0), price(990), off(3, 59, 3)] })).toEqual({
    reduction: '',
    discount: '9.90元起',
    delivery: '满39免运费；满59减3',
  })
  expect(offersOf({ promotion: null })).toEqual({ reduction: '', discount: '', delivery: '' })
})
