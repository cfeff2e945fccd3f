import { expect, test } from 'vitest'
import { billFacts, categoryFacts, payFacts } from './facts'

const bill = {
  totalAmount: 112.5,
  actulyPayed: 100.5,
  discountAmount: 10,
  couponPresentAmount: '2',
  posOrdersDetailList: [
    { productId: 1, actlyPayed: 0.1 },
    { productId: 2, actlyPayed: 0.2 },
    { productId: 3, productType: 99999, actlyPayed: 100.2 },
    { productId: 4, actlyPayed: 20 },
  ],
}

test('what was paid is told by top categories, packages last', () => {
  const categories = [
    { itemId: '1', categoryPath: '诊疗>门诊' },
    { itemId: '9', categoryPath: '药品>驱虫' },
    { itemId: '2', categoryPath: '诊疗' },
    { itemId: '3' },
    { itemId: '4', categoryPath: '套餐>洗护' },
  ]
  expect(categoryFacts(bill, categories)).toEqual([
    ['诊疗', '0.30'],
    ['药品', '0.00'],
    ['套餐', '120.20'],
  ])
})

test('a discount is taken off, a way of paying without an amount is left out, and what is missing is no zero', () => {
  expect(billFacts(bill).slice(0, 3)).toEqual([
    ['账单总金额', '112.50'],
    ['优惠总金额', '-12.00'],
    ['应付金额', '100.50'],
  ])
  expect(billFacts({})[0]).toEqual(['账单总金额', '–'])
  expect(payFacts({ card: -5, cash: 0, pos: '3' })).toEqual([
    ['Pos 支付金额', '3.00'],
    ['储值卡支付金额', '-5.00'],
  ])
})
