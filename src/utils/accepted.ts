import { codeOf, field } from './appRequest/outcomes'

const isWebPage = (text: string) => /^\s*</.test(text)

/**
 * Whether a service did what it was asked to. Several clients hand a refusal over like an answer, and the mall puts
 * some into an answer of code 200, so a page says "saved" only after this test. An empty list proves nothing: some
 * services send it in place of an empty record.
 */
export function accepted<T>(reply: T): reply is NonNullable<T> {
  if (typeof reply === 'string') return reply !== '' && !isWebPage(reply)
  if (typeof reply !== 'object' || reply === null) return false
  if (Array.isArray(reply)) return reply.length > 0
  if (field(reply, 'success') === false || field(field(reply, 'datas'), 'error')) return false
  const status = codeOf(reply, 'statusCode')
  if (!Number.isNaN(status) && status !== 200) return false
  return field(reply, 'success') === true || field(reply, 'code') == null || [0, 200, 204].includes(codeOf(reply))
}

/** As `accepted`, for what is only read: here an empty list is an answer. */
export const answered = <T>(reply: T): reply is NonNullable<T> => Array.isArray(reply) || accepted(reply)

const readable = (text: unknown): text is string => typeof text === 'string' && text !== '' && !isWebPage(text)

/** What the service says to the user about a refusal or a failure; takes the reply or the reason of a rejection. */
export function replyMessage(reply: unknown, fallback = '操作失败，请稍后重试'): string {
  if (readable(reply)) return reply
  // a mistake of our own has words for engineers only
  if (reply instanceof Error) return fallback
  // failures and whole answers carry the service's words in their body; their own message is not meant for users
  const isWrapper = field(reply, 'response') !== undefined || field(reply, 'header') !== undefined
  const body = isWrapper ? field(reply, 'data') : reply
  const texts = [field(field(body, 'datas'), 'error'), ...['message', 'msg', 'error'].map(name => field(body, name))]
  return texts.find(readable) ?? fallback
}

/** The mall reports it by this text, the other services by a code. */
const OUT_OF_MALL = '商城未登录'
/** As most services refuse a signed-out user, for a page that knows it before it asks them. */
export const SIGNED_OUT = { code: 401 }

/** Whether a service refused a call since it does not know the user, or no longer. */
export function needsSignIn(reason: unknown) {
  if (reason === OUT_OF_MALL) return true
  const bodies = [reason, field(reason, 'data')]
  return bodies.some(body => codeOf(body) === 401 || [401, 4003].includes(codeOf(body, 'statusCode')))
}
