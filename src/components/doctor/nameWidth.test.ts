import { expect, it } from 'vitest'
import { nameWidth } from './nameWidth'

it.each([
  ['1,2,3', 262],
  ['1', 386],
  ['', 386],
])('leaves a name beside the kinds "%s" %i rpx', (skilled, width) => {
  expect(nameWidth({ doctor_code: 'D1', skilled })).toBe(width)
})
