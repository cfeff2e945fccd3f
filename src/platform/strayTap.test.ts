import { expect, it } from 'vitest'
import type { Page } from './pages'
import { isStrayTap } from './strayTap'

const tap = (page: number, timeStamp: number, clientX = 20, detail = 1) =>
  isStrayTap({ detail, timeStamp, clientX, clientY: 20 } as MouseEvent, { id: page } as Page)

it('drops the second half of a double tap on the page that the first half has opened, and no other tap', () => {
  expect(tap(1, 1000)).toBe(false)
  expect(tap(2, 1150)).toBe(true)
  expect([tap(2, 1200, 20, 0), tap(2, 1200, 300), tap(2, 1300, 300)]).toEqual([false, false, false])
  expect(tap(1, 1700, 300)).toBe(false)
})
