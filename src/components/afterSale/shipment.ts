import type { Id } from '@/store/types'

/** What is missing or wrong with a parcel that goes back. */
export function shipmentProblem(carrier: Id | undefined, number: string): string | undefined {
  if (!carrier) return '请选择快递公司'
  const text = number.trim()
  if (!text) return '请输入快递单号'
  if (text.length > 30) return '快递单号长度不能超过30'
  return /^[a-z\d]+$/i.test(text) ? undefined : '快递单号只能输入数字和大小写字母'
}
