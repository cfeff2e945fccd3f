/* What is wrong with the number of a parcel that goes back, by who receives it. */

/** The mall takes the number as the carrier writes it. */
export const validateMallParcel = (number: string) => (number.trim() ? undefined : '请填写快递单号')

export function validateLocalParcel(number: string): string | undefined {
  const text = number.trim()
  if (!text) return '请输入快递单号'
  if (text.length > 30) return '快递单号长度不能超过30'
  return /^[a-z\d]+$/i.test(text) ? undefined : '快递单号只能输入数字和大小写字母'
}
