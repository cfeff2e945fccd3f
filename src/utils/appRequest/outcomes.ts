import { showToast, type RequestHooks } from './createRequest'
import type { Answer, CallSettings } from './types'

/* How the back ends report success, and what a refusal or a failure does. */

type Body = Record<string, unknown>
type Rule = (body: unknown) => boolean

const FAILED = '发送请求失败，请稍后重试'

export const isRecord = (body: unknown): body is Body =>
  typeof body === 'object' && body !== null && !Array.isArray(body)

/** A field of a body, whatever the body is. */
export const field = (body: unknown, name: string) => (isRecord(body) ? body[name] : undefined)

/** Codes come as numbers or as their texts; no code is NaN. */
function numberOf(value: unknown) {
  return typeof value === 'number' || (typeof value === 'string' && value.trim()) ? Number(value) : NaN
}
export const codeOf = (body: unknown, name = 'code') => numberOf(field(body, name))

export function toast(text: unknown) {
  if (typeof text === 'string' && text) showToast(text)
}

/** A body that is no record, such as plain text or a list, holds no refusal. */
export const noRecord: Rule = body => !isRecord(body)
export const success: Rule = body => field(body, 'success') === true
export const noCode: Rule = body => isRecord(body) && body.code == null
export const present: Rule = body => Boolean(body)
/** Business codes, which the callers tell apart themselves. */
export const from4000: Rule = body => codeOf(body) >= 4000
export const code =
  (...codes: number[]): Rule =>
  body =>
    codes.includes(codeOf(body))

type Refusal = (body: unknown, settings: CallSettings, answer: Answer) => unknown

/** Resolves with the body when one of the rules holds; else the refusal decides, by default rejecting with the body. */
export const accept =
  (rules: Rule[], refuse: Refusal = body => Promise.reject(body)): RequestHooks['response'] =>
  (answer, settings) =>
    rules.some(rule => rule(answer.data)) ? answer.data : refuse(answer.data, settings, answer)

/** A 400 speaks to the user; a refusal that carries data reaches the caller like an answer. */
export const tell400 =
  (carriers: string[] = []): Refusal =>
  (body, { hideError }) => {
    if (codeOf(body) === 400 && !hideError) toast(field(body, 'message'))
    return carriers.some(name => field(body, name)) ? body : Promise.reject(body)
  }

/** Shows the first text that one of these fields of the body holds. */
export const tell =
  (fields: string[]): RequestHooks['error'] =>
  ({ data }, { hideError }) => {
    if (!hideError)
      toast(fields.map(name => field(data, name)).find(found => typeof found === 'string' && found) || FAILED)
  }
