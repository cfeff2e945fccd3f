/*
 * Checks how typed or pasted text is cut down to an amount, and how yuan are judged against an
 * available sum in fen.
 */
import { expect, it } from 'vitest'
import { amountText, validateAmount } from './amount'

it('keeps what was typed an amount', () => {
  expect(['50.129', '50.', '5a0', '.5', '1.2.3', ''].map(amountText)).toEqual(['50.12', '50.', '5', '.5', '1.2', ''])
  expect(['￥1,200.50', '50,5'].map(amountText)).toEqual(['1200.50', '50.5'])
})

// 50 yuan are 5000 fen, which passes with exactly 5000 available and is refused with 4999: both
// bounds are inclusive.
it.each([
  ['', 9900, '不能为空'],
  ['0', 9900, '不能为空'],
  ['49.99', 9900, '最低'],
  ['50', 4999, '额度：49.99'],
  ['50', 5000, undefined],
  ['50.01', 5000, '额度：50.00'],
])('judges %s yuan', (yuan, available, problem) => {
  const refused = validateAmount(yuan, available)
  if (problem) expect(refused).toContain(problem)
  else expect(refused).toBeUndefined()
})
