import { expect, it } from 'vitest'
import { shipmentProblem } from './shipment'

it.each([
  [undefined, 'YX1', '请选择快递公司'],
  [1, ' ', '请输入快递单号'],
  [1, 'a'.repeat(31), '快递单号长度不能超过30'],
  [1, 'YX-1', '快递单号只能输入数字和大小写字母'],
  [1, ' YX26018833 ', undefined],
])('checks a parcel: %s %s', (carrier, number, problem) => expect(shipmentProblem(carrier, number)).toBe(problem))
