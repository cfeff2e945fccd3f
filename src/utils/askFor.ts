import { showToast } from '@/platform/feedback'
import { decoratePromise, type Failure, type ResultPair } from '@/platform/result'
import { accepted, answered, needsSignIn, replyMessage } from './accepted'
import { field } from './appRequest/outcomes'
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

/** What the user reads when a change may have been made although no answer came. */
export const MAY_BE_DONE = '网络不稳定，操作可能已经成功，请先核对，不要重复提交'

/** Shows why a service did not do what the user wanted; `otherwise` when it did not say why. */
export function tellRefusal(reason: unknown, otherwise = '发送请求失败，请稍后重试') {
  if (field(reason, 'left')) return
  const isSignedIn = Boolean(session.user().token)
  if (!isSignedIn || !sessionEnded(reason)) showToast(replyMessage(reason, otherwise), { duration: 3000 })
}

/**
 * Whether it is unknown what the service did: no answer came, or one without words. If the service says why it refused,
 * nothing was done, whatever its code. Orders have a stricter test, `isAnswerLost`.
 */
export const wasLost = (reason: unknown) => !field(reason, 'left') && !needsSignIn(reason) && !replyMessage(reason, '')

/**
 * The reply of a service that changed what it was asked to; otherwise nothing, after a toast with the reason:
 *
 *     const reply = await askFor(cancelBooking(id), reload)
 *     if (reply) showToast('已取消')
 *
 * If the answer was lost, the change may have been made: the user is told so and not invited to do it again. After a
 * refusal and after a lost answer `check` loads what holds now, so that buttons and states on the page are true.
 */
export function askFor<T>(call: Promise<ResultPair<T>>, check?: () => unknown): Promise<NonNullable<T> | undefined>
export function askFor<T>(call: Promise<T>, check?: () => unknown): Promise<NonNullable<T> | undefined>
export async function askFor<T>(call: ServiceCall<T>, check?: () => unknown) {
  const [error, reply] = await readReply(call, accepted)
  if (error) {
    tellRefusal(error, MAY_BE_DONE)
    if (check && session.user().token) await decoratePromise(Promise.resolve().then(check))
  }
  return reply
}

/**
 * As `askFor`, for pages that lead on once the change is made. After a lost answer they lead on as well, to where the
 * user sees what holds now; after a refusal the user stays with their form.
 */
export async function askForOutcome(call: Promise<unknown>, textIfLost = MAY_BE_DONE) {
  const [reason] = await readReply(call, accepted)
  if (!reason) return 'done'
  tellRefusal(reason, textIfLost)
  return wasLost(reason) ? 'lost' : 'refused'
}

/** As `askFor`, for calls that may simply be made again: those that read, send a code or sign in. */
export function askRepeatable<T>(call: Promise<ResultPair<T>>): Promise<NonNullable<T> | undefined>
export function askRepeatable<T>(call: Promise<T>): Promise<NonNullable<T> | undefined>
export async function askRepeatable<T>(call: ServiceCall<T>) {
  const [error, reply] = await readReply(call, accepted)
  if (error) tellRefusal(error)
  return reply
}

/** As `askFor`, without a toast: for calls that the user did not start. They take `hideError`, or their client shows one. */
export function askQuietly<T>(call: Promise<ResultPair<T>>): Promise<NonNullable<T> | undefined>
export function askQuietly<T>(call: Promise<T>): Promise<NonNullable<T> | undefined>
export async function askQuietly<T>(call: ServiceCall<T>) {
  return (await readReply(call))[1]
}
