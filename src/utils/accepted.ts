import { codeOf, field } from './appRequest/outcomes'

/**
 * Whether a service did what it was asked to. Several clients hand a refusal over like an answer, and the mall puts
 * some into an answer of code 200, so a page says "saved" only after this test.
 */
export function accepted<T>(reply: T): reply is NonNullable<T> {
  // a text in place of a record is an error page
  if (typeof reply !== 'object' || reply === null) return false
  if (field(reply, 'success') === false || field(field(reply, 'datas'), 'error')) return false
  const status = codeOf(reply, 'statusCode')
  if (!Number.isNaN(status) && status !== 200) return false
  return field(reply, 'success') === true || field(reply, 'code') == null || [0, 200, 204].includes(codeOf(reply))
}

const readable = (text: unknown): text is string => typeof text === 'string' && text !== '' && !text.startsWith('<')

/** What the service says to the user about a refusal or a failure; takes the reply or the reason of a rejection. */
export function replyMessage(reply: unknown, fallback = '操作失败，请稍后重试'): string {
  if (readable(reply)) return reply
  // failures and whole answers carry the service's words in their body; their own message is not meant for users
  const isWrapper = field(reply, 'response') !== undefined || field(reply, 'header') !== undefined
  const body = isWrapper ? field(reply, 'data') : reply
  const texts = [field(field(body, 'datas'), 'error'), ...['message', 'msg', 'error'].map(name => field(body, name))]
  return texts.find(readable) ?? fallback
}
