import { describe, expect, it } from 'vitest'
import { doFixed, fen2yuan, fenText, figureText, formatAmount, kvMultiply, kvSub, yuan2fen, yuanText } from './money'

describe('rounding', () => {
  it.each<[[number | string | null, number?, ('floor' | 'ceil')?], string]>([
    [[1.005], '1.01'],
    [['2.675'], '2.68'],
    [[0.995], '1.00'],
    [[1.004], '1.00'],
    [[12], '12.00'],
    [[9.999, 2, 'ceil'], '10.00'],
    [[0.001, 2, 'ceil'], '0.01'],
    [[1.239, 2, 'floor'], '1.23'],
    [[-1.239, 2, 'floor'], '-1.23'],
    [[-0.5, 1], '-0.5'],
    // what binary fractions leave of nothing
    [[0.1 + 0.2 - 0.3], '0.00'],
    [['abc'], '–'],
    [[''], '–'],
    [[null], '–'],
    [[NaN], '–'],
  ])('%j', (values, text) => expect(doFixed(...values)).toBe(text))

  it('writes amounts without trailing zeros', () => {
    expect([formatAmount(12.345), formatAmount(12.5), formatAmount(3, 2, true), formatAmount(0, 2, true)]).toEqual([
      12.35,
      12.5,
      '+3',
      0,
    ])
    expect(formatAmount(undefined)).toBe('–')
  })
})

it('never shows a missing figure as 0', () => {
  expect([undefined, null, '', 0, '0', 1280.5].map(figureText)).toEqual(['–', '–', '–', '0', '0', '1280.5'])
})

it('converts between fen and yuan without losing a fen', () => {
  expect(['19.99', 0.29, 1.005, '1,2', null].map(yuan2fen)).toEqual([1999, 29, 101, 0, 0])
  expect(['1999', 5850, undefined, -1].map(fen2yuan)).toEqual([19.99, 58.5, 0, -0.01])
  expect([1250, '5', 0, -1250, undefined].map(fenText)).toEqual(['12.50', '0.05', '0.00', '-12.50', '–'])
  expect(yuanText('12.5')).toBe('12.50')
})

it('computes exactly', () => {
  expect([kvSub(0.3, '0.1'), kvSub('10', 9.99), kvSub(5, undefined)]).toEqual([0.2, 0.01, 5])
  expect([kvMultiply(99.9, 3), kvMultiply('0.58', 100)]).toEqual([299.7, 58])
})
