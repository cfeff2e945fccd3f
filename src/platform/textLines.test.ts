import { expect, test } from 'vitest'
import { breakLines } from './textLines'

/** Chinese characters are two wide, others one. */
const measure = (text: string) => [...text].reduce((sum, letter) => sum + (letter > '⺀' ? 2 : 1), 0)

test.each([
  ['short', '猫粮', 10, undefined, ['猫粮']],
  ['breaks between characters', '低敏鸡肉猫主食罐', 10, undefined, ['低敏鸡肉猫', '主食罐']],
  ['keeps words and amounts whole', '主食罐 85g chicken', 10, undefined, ['主食罐 85g', 'chicken']],
  ['cuts a word longer than a line', 'hypoallergenic', 6, undefined, ['hypoal', 'lergen', 'ic']],
  ['ends the last line in dots', '低敏鸡肉猫主食罐成猫幼猫', 10, 2, ['低敏鸡肉猫', '主食罐成…']],
  ['exactly as many lines as allowed', '低敏鸡肉猫主食罐', 10, 2, ['低敏鸡肉猫', '主食罐']],
  ['keeps line breaks and emoji', '猫\n🐱🐱', 4, undefined, ['猫', '🐱🐱']],
  ['nothing', '', 4, 1, ['']],
])('%s', (_, text, width, most, lines) => {
  expect(breakLines(text, width, measure, most)).toEqual(lines)
})
