import type { EvaluateTemplate } from '@/utils/services/consultations'

/* Ready-made words for an evaluation. */

const SHOWN = 5

function shuffled<T>(list: T[]) {
  const mixed = [...list]
  for (let last = mixed.length - 1; last > 0; last--) {
    const other = Math.floor(Math.random() * (last + 1))
    ;[mixed[last], mixed[other]] = [mixed[other]!, mixed[last]!]
  }
  return mixed
}

/** Other templates than those shown; where there are too few, some of those come again. */
export function drawTemplates(all: EvaluateTemplate[], shown: EvaluateTemplate[] = []) {
  const ids = shown.map(({ id }) => id)
  const fresh = all.filter(({ id }) => !ids.includes(id))
  const old = all.filter(({ id }) => ids.includes(id))
  return [...shuffled(fresh), ...shuffled(old)].slice(0, SHOWN)
}

/** What is sent: the chosen template, and the user's own words in a line of their own. */
export function evaluationText(template: EvaluateTemplate | undefined, typed: string) {
  if (!template) return typed
  return `${template.evaluate_content} ${typed && `<br>${typed}`}`
}
