import { showToast } from '@/platform/feedback'
import type { ResultPair } from '@/platform/result'
import { accepted, replyMessage } from './accepted'
import { codeOf } from './appRequest/outcomes'
import { session } from './appRequest/session'

/** The mall has these words for it, the other services a code. */
const SIGNED_OUT = '商城未登录'

/**
 * Whether a call failed since the service no longer knows the user. They sign in again then: whatever else they tried
 * would fail as well.
 */
export function sessionEnded(reason: unknown) {
  const isOver = reason === SIGNED_OUT || [codeOf(reason), codeOf(reason, 'statusCode')].includes(401)
  // calls that fail together end it once
  if (isOver && session.user().token) {
    session.ended()
    showToast('登录已过期，请重新登录', { duration: 3000 })
  }
  return isOver
}

/** Says why a service did not do what the user wants. */
export function tellRefusal(reason: unknown) {
  const isSignedIn = Boolean(session.user().token)
  if (!isSignedIn || !sessionEnded(reason))
    showToast(replyMessage(reason, '发送请求失败，请稍后重试'), { duration: 3000 })
}

/**
 * The reply of a service that did what it was asked to; otherwise the user reads why not, and there is no reply. The
 * call takes `hideError`, so that they read it once:
 *
 *     const reply = await askFor(saveNoteApi(note, { hideError: true }))
 *     if (reply) showToast('保存成功')
 */
export async function askFor<T>(call: Promise<ResultPair<T>>): Promise<NonNullable<T> | undefined> {
  const [error, reply] = await call
  if (accepted(reply)) return reply
  tellRefusal(error ?? reply)
  return undefined
}
