import { showToast } from '@/platform/feedback'
import type { ResultPair } from '@/platform/result'
import { accepted, replyMessage } from './accepted'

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
  showToast(replyMessage(error ?? reply, '发送请求失败，请稍后重试'), { duration: 3000 })
  return undefined
}
