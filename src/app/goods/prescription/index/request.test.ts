import { expect, it } from 'vitest'
import type { PrescribeInfo } from '../info'
import { isWeight, requestOf } from './request'

it.each<[text: string, is: boolean]>([
  ['5', true],
  ['0.5', true],
  ['12.25', true],
  ['05', false],
  ['5.', false],
  ['5.123', false],
  ['abc', false],
  ['0', false],
  ['', false],
])('takes %j for a weight: %s', (text, is) => expect(isWeight(text)).toBe(is))

it('names a disease once that several drugs are for', () => {
  const [cough, fever] = [
    { code: 'D1', name: '气管炎' },
    { code: 'D2', name: '肺炎' },
  ]
  const drug = { name: '', num: 1, disease: [] }
  const skus = [
    { ...drug, sku_id: 1, selectList: [cough, fever] },
    { ...drug, sku_id: 2, num: 2, selectList: [cough] },
  ]
  const request = requestOf({ skus, pet_weight: '4.2', pet_info: {} } as unknown as PrescribeInfo, {
    finance_code: 'A',
  })
  expect(request.diagnose.map(({ disease_code }) => disease_code)).toEqual(['D1', 'D2'])
  expect(request.skus).toEqual([
    { sku_id: 1, num: 1 },
    { sku_id: 2, num: 2 },
  ])
})
