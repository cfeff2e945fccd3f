import { expect, it } from 'vitest'
import { chinaTime } from '@/utils/dates'
import { recordText } from './records'

const ago = (count: number, unit: 'day' | 'month' | 'second') =>
  chinaTime().subtract(count, unit).format('YYYY-MM-DD HH:mm:ss')

it.each([
  [ago(10, 'second'), '几秒前'],
  [ago(40, 'day'), '1 个月前'],
  [ago(100, 'day'), '3 个月前'],
  [ago(20, 'month'), '2 年前'],
  [chinaTime().format('YYYY-MM-DD'), '今天'],
  [chinaTime().subtract(1, 'day').format('YYYY-MM-DD 00:00:00'), '1 天前'],
  ['', '未记录'],
])('reads a record of %s as %s', (operation_date, text) => {
  expect(recordText('vaccine', {}, { record_type: 1, operation_date })).toBe(text)
})

it('knows neutering from the pet alone, and no date that did not arrive', () => {
  expect(recordText('sterilization', { petNeutering: 1 }, undefined)).toBe('已绝育')
  expect(recordText('mouth', {}, undefined)).toBe('–')
})
