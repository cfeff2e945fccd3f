import type { LostPetMatch } from '@/domain/pet/lostReports'
import { parseJson } from '@/platform/json'

/** The candidates in the query of the page; none where it cannot be read. */
export function readCandidates(text = '[]'): unknown[] {
  try {
    const list = parseJson(text) as unknown
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}

function colourOf(similarity: number) {
  if (similarity < 0.5) return 'var(--price)'
  return similarity < 0.7 ? '#f08a1d' : 'var(--health)'
}

/** The similarity of two noses in per cent, with its colour; undefined where it is not known. */
export function similarityOf({ confidence }: LostPetMatch) {
  const value = confidence === undefined || confidence === '' ? NaN : Number(confidence)
  if (Number.isNaN(value)) return undefined
  return { text: `${Math.round(value * 10000) / 100}%`, colour: colourOf(value) }
}
