import type { WidgetConfig } from '../../types'
import { evalEx } from './evaluate'

/** The expressions of a text, each between "<%=" and "%>". */
export function findEx(text: string) {
  const found: { expression: string; content: string }[] = []
  let end = 0
  for (;;) {
    const start = text.indexOf('<%=', end)
    // between the marks stands at least one character
    end = start < 0 ? -1 : text.indexOf('%>', start + 4) + 2
    if (end < 2) return found
    found.push({ expression: text.slice(start, end), content: text.slice(start + 3, end - 2) })
  }
}

/** The text with the values of its expressions in their place; a value that is missing leaves nothing. */
export function template(text: string, item: unknown): string {
  let done = ''
  let rest = text
  for (const { expression, content } of findEx(text)) {
    const start = rest.indexOf(expression)
    done += `${rest.slice(0, start)}${evalEx(content, item) ?? ''}`
    rest = rest.slice(start + expression.length)
  }
  return done + rest
}

/** Whether the first expression of a text holds. */
export function getBooleanVal(text: string, item: unknown): boolean {
  const [first] = findEx(text)
  return first !== undefined && Boolean(evalEx(first.content, item))
}

/** A copy of the widget with the values of all its expressions. */
export function complie<Part = WidgetConfig>(part: Part, item: unknown): Part {
  if (typeof part === 'string') return template(part, item) as Part
  if (Array.isArray(part)) return part.map(entry => complie<unknown>(entry, item)) as Part
  if (typeof part !== 'object' || part === null) return part
  return Object.fromEntries(Object.entries(part).map(([name, value]) => [name, complie<unknown>(value, item)])) as Part
}

/** Whether a widget reads the record itself when it is drawn. */
export const readsData = ({ compName }: WidgetConfig) => compName === 'MpCondition' || compName === 'MpRepeat'
