import { showToast } from '@/platform/feedback'
import { decoratePromise, type Failure, type ResultPair } from '@/platform/result'
import { accepted, answered, needsSignIn, replyMessage } from './accepted'
import { session } from './appRequest/session'

/** A call to a service: some answer with a pair, others with the reply alone or by rejecting. */
export type ServiceCall<T> = Promise<ResultPair<T>> | Promise<T>

/** The reply of a call of either kind. */
export type ReplyOf<Value> = Value extends [undefined, infer Reply]
  ? Reply
  : Value extends [Failure, undefined]
    ? never
    : Value

/** Tells a result pair from a reply: no service answers with a list of two, one of them undefined. */
const isPair = (value: unknown): value is ResultPair<unknown> =>
  Array.isArray(value) && value.length === 2 && value.some(part => part === undefined)

/**
 * What a service answered, or why it did not. A refusal that arrives like an answer counts as a failure. Never rejects.
 */
export async function readReply<T>(
  call: ServiceCall<T>,
  isSound: (reply: unknown) => boolean = answered,
): Promise<ResultPair<NonNullable<T>>> {
  const [thrown, value] = await decoratePromise<unknown>(call)
  const [error, reply] = isPair(value) ? value : [thrown, value]
  return error || !isSound(reply)
    ? [error ?? (reply as object) ?? true, undefined]
    : [undefined, reply as NonNullable<T>]
}

/** The reply, or the failure thrown: for a function that makes several calls, each of which must succeed. */
export async function demand<T>(call: ServiceCall<T>): Promise<NonNullable<T>> {
  const [error, reply] = await readReply(call)
  if (error) throw error
  return reply
}

/**
 * Whether a call failed because the service no longer knows the user. If so, the session ends here too and the sign-in
 * page opens, since every other call would fail as well.
 */
export function sessionEnded(reason: unknown) {
  const isOver = needsSignIn(reason)
  // of several calls that fail together, only the first one ends the session
  if (isOver && session.user().token) {
    session.ended()
    showToast('登录已过期，请重新登录', { duration: 3000 })
  }
  return isOver
}

/** Shows why a service did not do what the user wanted. */
export function tellRefusal(reason: unknown) {
  const isSignedIn = Boolean(session.user().token)
  if (!isSignedIn || !sessionEnded(reason))
    showToast(replyMessage(reason, '发送请求失败，请稍后重试'), { duration: 3000 })
}

/**
 * The reply of a service that did what it was asked to; otherwise nothing, after a toast with the reason. The call
 * takes `hideError`, so that its client shows no second toast:
 *
 *     const reply = await askFor(saveNoteApi(note, { hideError: true }))
 *     if (reply) showToast('保存成功')
 */
export function askFor<T>(call: Promise<ResultPair<T>>): Promise<NonNullable<T> | undefined>
export function askFor<T>(call: Promise<T>): Promise<NonNullable<T> | undefined>
export async function askFor<T>(call: ServiceCall<T>) {
  const [error, reply] = await readReply(call, accepted)
  if (error) tellRefusal(error)
  return reply
}

/** As `askFor`, without a toast: for calls that the user did not start. */
export function askQuietly<T>(call: Promise<ResultPair<T>>): Promise<NonNullable<T> | undefined>
export function askQuietly<T>(call: Promise<T>): Promise<NonNullable<T> | undefined>
export async function askQuietly<T>(call: ServiceCall<T>) {
  return (await readReply(call))[1]
}
