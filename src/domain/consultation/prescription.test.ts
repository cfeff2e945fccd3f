/*
 * Checks how diagnoses become one text: an `is_sure` other than 1 adds a mark, and position 0 adds
 * no side.
 */
import { expect, test } from 'vitest'
import { getDiagnosesTxt, getMedicineName } from './prescription'

test('diagnoses name their side and what is not certain yet', () => {
  expect(
    getDiagnosesTxt([
      { diagnose_content: '外耳炎', is_sure: 1, position: 6 },
      { diagnose_content: '白内障', is_sure: 0, position: 1 },
      { diagnose_content: '肠胃炎', position: 0 },
    ]),
  ).toBe('外耳炎（双侧）；[拟]白内障（左）；[拟]肠胃炎')
  // The joined text is empty only if both results are.
  expect(getDiagnosesTxt(null) + getMedicineName(undefined)).toBe('')
})
