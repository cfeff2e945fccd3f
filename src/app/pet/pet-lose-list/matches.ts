import type { LostPetMatch } from '@/components/pet/lostReports'

/** The candidates that the query carries; one that cannot be read holds none. */
export function readCandidates(text = '[]'): unknown[] {
  try {
    const list = JSON.parse(text) as unknown
    return Array.isArray(list) ? list : []
  } catch {
    return []
  }
}

/** How alike two noses are, as users read it, with its colour; nothing where it is not known. */
export function likeness({ confidence }: LostPetMatch) {
  const value = confidence === undefined || confidence === '' ? NaN : Number(confidence)
  if (Number.isNaN(value)) return undefined
  const colour = value < 0.5 ? 'var(--price)' : value < 0.7 ? '#f08a1d' : 'var(--health)'
  return { text: `${Math.round(value * 10000) / 100}%`, colour }
}
