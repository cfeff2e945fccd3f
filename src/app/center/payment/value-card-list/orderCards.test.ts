import { expect, it } from 'vitest'
import type { ValueCard } from '@/domain/payment/valueCards'
import { chinaTime } from '@/utils/dates'
import { balanceOf, hintOf } from './orderCards'

const day = (days: number) => chinaTime().add(days, 'day').format('YYYY-MM-DD 00:00:00')
const card = (fields: Partial<ValueCard>) =>
  ({ expiry_date: day(0), org_id: 'S1', org_name: '望川', present_balance: 0, ...fields }) as ValueCard

it.each([
  [100, 0, '100'],
  [99.5, 0.5, '100'],
  [0.3, 0, '0.30'],
  [0.1, 0.2, '0.30'],
  [0, 0, '0.00'],
])('%d and %d are %s', (corpus_balance, present_balance, text) => {
  expect(balanceOf(card({ corpus_balance, present_balance }))).toBe(text)
})

it.each<[Partial<ValueCard>, hint: string | RegExp]>([
  [{ is_available: true }, ''],
  [{ is_available: true, present_balance: 5 }, /70%/],
  [{ expiry_date: day(-1), chained: true }, '已失效'],
  [{ org_id: 'S2' }, '该卡仅适用于望川店'],
  [{ present_balance: 5 }, /70%/],
  [{ org_id: 'S2', chained: true }, ''],
])('%j says %s', (fields, hint) => {
  expect(hintOf(card(fields), 'S1')).toEqual(typeof hint === 'string' ? hint : expect.stringMatching(hint))
})
