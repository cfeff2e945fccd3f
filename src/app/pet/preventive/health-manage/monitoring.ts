/** What a body condition score of 1 to 9 says. */
export function conditionText(score: string | undefined) {
  const value = Number(score)
  if (!value) return ''
  return value >= 6 ? '偏重' : value >= 4 ? '正常' : '偏瘦'
}
