import { expect, it } from 'vitest'
import { factsOf, validateRecord } from './physical/records'
import { productNames } from './vaccine/products'
import { blankRecord, readyRecord } from './vaccine/records'

const measured = (product_name: string) => ({
  id: 0,
  operation_date: '',
  shop_name: '',
  product_name,
  record_photo: '',
})

it('offers the products of a kind and category, in any letter case', () => {
  expect(productNames('vaccine', 200000089, 'ML')).toEqual(productNames('vaccine', '200000089', 'ml'))
  expect(productNames('vaccine', '200000089', 'ml')).toHaveLength(3)
  expect(productNames('vaccine', '200000092', 'elisa')).toHaveLength(2)
  expect([productNames('repellent', ''), productNames('vaccine', 'other')].map(names => names.length)).toEqual([23, 0])
})

it('numbers only core vaccines', () => {
  const owner = { pet_id: 'P1', userId: 'U1' }
  const rabies = { ...blankRecord('vaccine'), category: '200000089' }
  expect(readyRecord(rabies, 'vaccine', owner)).toMatchObject({ number_of: 0, source: 3, type: '200000084' })
  expect(readyRecord(blankRecord('vaccine'), 'vaccine', owner).number_of).toBe(1)
  expect(readyRecord(blankRecord('repellent'), 'repellent', owner).number_of).toBe('')
})

it('keeps no measurement without a value', () => {
  const kinds = ['measurements', 'weight', 'bcs'] as const
  expect(kinds.map(kind => validateRecord(kind, measured(kind === 'measurements' ? ',,' : '')))).toEqual(
    Array(3).fill('请完善信息'),
  )
  expect(validateRecord('weight', measured('4..2'))).toBe('请输入正确的数值')
  expect(validateRecord('measurements', measured('30,40,'))).toBeUndefined()
  expect(factsOf('measurements', measured('30,40,'))[1]).toEqual(['三围', '30cm/40cm/–'])
  const unmeasured = { id: 5, operation_date: '' }
  expect(kinds.map(kind => factsOf(kind, unmeasured)[1]![1])).toEqual(['', '', ''])
})
