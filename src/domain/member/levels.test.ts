/*
 * Checks how a member's level is looked up and how far the bar to the next level is filled.
 */
import { expect, it } from 'vitest'
import { levelProgress, levelRecord, levelSpan } from './levels'

/**
 * Only level 4 has two selected equities, so `equity_num` 2 shows that the highest level was
 * taken.
 */
const levels = [0, 100, 200, 200 + 1, 400].map((health_val, level_id) => ({
  level_id,
  health_val,
  level_icon: `${level_id}.png`,
  equity_list: [{ is_select: 1 }, { is_select: level_id > 3 ? 1 : 0 }],
}))

it('takes a level that the list does not know for the highest', () => {
  expect(levelRecord({ level_id: 2, health_val: 250, data: levels })).toMatchObject({
    level_icon: '2.png',
    equity_num: 1,
  })
  expect(levelRecord({ level_id: 9, data: levels })).toMatchObject({
    level_icon: '4.png',
    equity_num: 2,
    health_val: 0,
  })
  expect(levelRecord({ data: [] })).toEqual({ level_id: 0, health_val: 0, equity_num: 0, level_icon: '' })
})

// From 200 to 400 an eighth is 25 points. Begun eighths count, so 251 gives 2, but 390 stays at 7
// because the last one waits for 400. At the highest level nothing is needed and the bar is full.
it('fills the bar by eighths, and wholly only when the next level is reached', () => {
  const span = { from: 200, to: 400 }
  const fills = [200, 201, 210, 225, 250, 251, 390, 399.9, 400, 500].map(value => levelProgress(value, span).fill * 8)
  expect(fills).toEqual([0, 1, 1, 1, 1, 2, 7, 7, 8, 8])
  expect(levelProgress(250, span).needed).toBe(150)
  expect(levelProgress(500, levelSpan(levels, 4))).toEqual({ needed: 0, fill: 1 })
})
