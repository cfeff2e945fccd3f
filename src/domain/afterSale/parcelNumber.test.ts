/*
 * Runs each number through both validators: the mall refuses just a blank one, while shops nearby
 * also limit length and characters.
 */
import { expect, it } from 'vitest'
import { validateLocalParcel, validateMallParcel } from './parcelNumber'

it.each([
  [' ', '请填写快递单号', '请输入快递单号'],
  ['a'.repeat(31), undefined, '快递单号长度不能超过30'],
  ['YX-1', undefined, '快递单号只能输入数字和大小写字母'],
  [' YX26018833 ', undefined, undefined],
])('checks the parcel %s for the mall and for shops nearby', (number, mall, local) => {
  expect([validateMallParcel(number), validateLocalParcel(number)]).toEqual([mall, local])
})
