import { showToast as toast } from '@/platform/feedback'
import { showToast } from './showToast'

export interface FieldRule {
  message?: string
  /** values that pass although they are empty */
  allow?: unknown[]
  /** values that fail, or a pattern of texts that fail */
  notAllow?: unknown[] | RegExp
}

function fails(value: unknown, { allow, notAllow }: FieldRule) {
  if (value === undefined) return true
  if (!value && !allow?.includes(value)) return true
  return notAllow instanceof RegExp ? String(value).search(notAllow) >= 0 : Boolean(notAllow?.includes(value))
}

/** Checks a form field by field: the message of the first one that fails, shown as a toast too, or null. */
export function validateField(form: object, rules: Record<string, string | FieldRule>, toasts = true): string | null {
  const values = form as Record<string, unknown>
  for (const [name, given] of Object.entries(rules)) {
    const rule = typeof given === 'string' ? { message: given } : given
    if (!fails(values[name], rule)) continue
    const message = rule.message || `请检查${name}字段`
    if (toasts) void showToast(message)
    return message
  }
  return null
}

/** Rejects with the message of the first value that is empty, and shows it. Values without a message may be empty. */
export async function requireFields(values: object, messages: Record<string, string | undefined>) {
  for (const [name, value] of Object.entries(values)) {
    const message = messages[name]
    if (!message || (Array.isArray(value) ? value.length : value)) continue
    toast(message)
    throw message
  }
}

/** Whether a text is a mobile number. */
export const checkMobile = (text: string) => /^1\d{10}$/.test(text)
