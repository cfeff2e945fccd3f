/*
 * Checks the filled share of the dial, multiplied by 8 to read as a level: 25 of the 100 points to
 * V1 give 0.25.
 */
import { expect, it } from 'vitest'
import { dialFill } from './dial'

const levels = [0, 100, 500, 1500].map(health_val => ({ health_val }))

it.each([
  [0, 0],
  [1, 0.25],
  [25, 0.25],
  [90, 0.75],
  [99, 0.75],
  [100, 1],
  [200, 1.25],
  [1500, 3],
  [99999, 3],
])('a health value of %i stands at level %f', (value, level) => expect(dialFill(value, levels) * 8).toBe(level))

it('stands at the beginning without levels', () => expect(dialFill(50, [])).toBe(0))
