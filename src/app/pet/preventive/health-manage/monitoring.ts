/** A body condition score of 1 to 9 in words. */
export function conditionText(score: string | undefined) {
  const value = Number(score)
  if (!value) return ''
  if (value < 4) return '偏瘦'
  return value < 6 ? '正常' : '偏重'
}
