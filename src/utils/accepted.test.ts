/*
 * Pins down how replies of differently built services are judged: whether they count as success,
 * which words the user gets to see, and whether they call for a new sign-in.
 */
import { expect, it } from 'vitest'
import { accepted, needsSignIn, replyMessage } from './accepted'

// `statusCode` is checked before `success` and `code`: 500 there refuses even a `code` of 0, while
// `success: true` with `statusCode` 200 outweighs a `code` of 500. An `error` within `datas`
// refuses despite code 200.
it.each<[reply: unknown, isAccepted: boolean]>([
  [{ code: 200, data: {} }, true],
  [{ code: '200' }, true],
  [{ code: 204 }, true],
  [{ data: [] }, true],
  [{ success: true, code: 500, statusCode: 200 }, true],
  [{ code: 0, statusCode: 200, result: [] }, true],
  [{ code: 200, datas: { order_sn: '1' } }, true],
  // refusals that clients hand over like answers
  [{ code: 4012, message: '支付密码错误' }, false],
  [{ code: 400, message: '库存不足', data: {} }, false],
  [{ code: 0, statusCode: 500, message: '系统繁忙' }, false],
  [{ code: 200, datas: { error: '请先支付定金', action: 1 } }, false],
  ['<html>502 Bad Gateway</html>', false],
  ['', false],
  ['M20260001', true],
  // what some services send in place of an empty record
  [[], false],
  [undefined, false],
])('%j was accepted: %s', (reply, isAccepted) => {
  expect(accepted(reply)).toBe(isAccepted)
})

// A `response` or `header` field marks a wrapper, whose words are taken from `data` only; that is
// why "Network Error" gives way to the fallback.
it.each<[reason: unknown, message: string]>([
  [{ code: 4012, message: '支付密码错误' }, '支付密码错误'],
  [{ code: 200, datas: { error: '请先支付定金' } }, '请先支付定金'],
  ['商城未登录', '商城未登录'],
  ['<html>502 Bad Gateway</html>', '失败'],
  // the words of a failure are the service's, never the network's
  [{ message: 'Request failed with status code 500', data: { error: '系统繁忙' }, response: {} }, '系统繁忙'],
  [{ message: 'Network Error', response: {} }, '失败'],
  [{ data: { msg: '宠物不存在' }, statusCode: 200, header: {} }, '宠物不存在'],
  [true, '失败'],
])('%j says %s', (reason, message) => {
  expect(replyMessage(reason, '失败')).toBe(message)
})

// 401 counts in `code` and in `statusCode`, 4003 in `statusCode` only. Both are also looked for
// one level down, in `data`.
it.each<[reason: unknown, isSignedOut: boolean]>([
  ['商城未登录', true],
  [{ code: 401, message: '登录已过期' }, true],
  [{ success: false, code: 1, statusCode: 4003 }, true],
  [{ message: '服务繁忙', statusCode: 401, response: {} }, true],
  [{ data: { code: 4003, statusCode: 4003 }, statusCode: 200 }, true],
  // a business code of other services
  [{ code: 4003, message: '请先设置支付密码' }, false],
  [true, false],
])('%j asks for a sign-in: %s', (reason, isSignedOut) => {
  expect(needsSignIn(reason)).toBe(isSignedOut)
})
