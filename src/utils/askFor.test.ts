/*
 * Drives askFor and askRepeatable with rejected calls and reads the toast that is left, on a
 * session reset before each test.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { feedback, hideToast } from '@/platform/feedback'
import { connectSession, session } from './appRequest/session'
import { askFor, askRepeatable } from './askFor'

const failure = (statusCode?: number, data?: unknown) => ({ message: 'Network Error', statusCode, data, response: {} })
/**
 * Spelt out here instead of imported, so that changing MAY_BE_DONE in askFor.ts makes these cases
 * fail.
 */
const LOST = '网络不稳定，操作可能已经成功，请先核对，不要重复提交'

/**
 * A copy, because connectSession writes into the shared session object and would alter a mere
 * reference as well.
 */
const before = { ...session }
const ended = vi.fn()
beforeEach(() => {
  hideToast()
  connectSession({ ...before, user: () => ({ token: 'token' }), ended })
})

it.each<[string, reason: unknown, said: string]>([
  ['no answer', failure(), LOST],
  ['a gateway that gave up', failure(504, '<html>504</html>'), LOST],
  ['a page of a hotel network', '<html>登录</html>', LOST],
  ['an answer without words', { code: 500 }, LOST],
  ['a mistake of our own', new TypeError('x is undefined'), LOST],
  ['a service that says why', failure(500, { message: '该时段已约满' }), '该时段已约满'],
  ['a refusal in an answer', { code: 400, message: '库存不足' }, '库存不足'],
])('after %s the user knows what may hold, and sees what holds', async (_, reason, said) => {
  // The check fails too: askFor must swallow that and still resolve, keeping the first toast.
  const check = vi.fn(() => Promise.reject(new Error('no network')))
  expect(await askFor(Promise.reject<object>(reason), check)).toBeUndefined()
  expect(feedback.toast?.text).toBe(said)
  expect(check).toHaveBeenCalledOnce()
})

it('invites to another try where that does no harm', async () => {
  expect(await askRepeatable(Promise.reject<object>(failure()))).toBeUndefined()
  expect(feedback.toast?.text).toBe('发送请求失败，请稍后重试')
})

it('says nothing to those who come after the user who asked', async () => {
  const check = vi.fn()
  // Two guards act here: `left` silences the toast, and the missing token keeps check from
  // running.
  connectSession({ ...session, user: () => ({}) })
  await askFor(Promise.reject<object>({ ...failure(), left: true }), check)
  expect(feedback.toast).toBeUndefined()
  expect(check).not.toHaveBeenCalled()
})
