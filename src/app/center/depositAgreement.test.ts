/*
 * Runs `allowanceText` and `limitOf` on the same pair of counts, so that the sentence and the
 * refusal agree, from three changes a month down to -1, which reads as 0 changes.
 */
import { expect, test } from 'vitest'
import { allowanceText, limitOf } from './depositAgreement'

test.each([
  [3, 1, '每个月有3次修改机会，您本月最多还能修改1次。', ''],
  [3, 0, '每个月有3次修改机会，您本月最多还能修改0次。', '每个月只能修改3次哟！本月已经修改3次，下月再来吧~'],
  [0, 0, '每个月有无限次修改机会，您本月最多还能修改无限次。', ''],
  [-1, 0, '每个月有0次修改机会，您本月最多还能修改0次。', '免验证设置暂时不能修改'],
])('%i changes a month, %i left', (monthSignedTimes, surplusSignedTimes, text, limit) => {
  const agreement = { monthSignedTimes, surplusSignedTimes }
  expect([allowanceText(agreement), limitOf(agreement)]).toEqual([text, limit])
})
