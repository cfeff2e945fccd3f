import { expect, test } from 'vitest'
import { clamped, enlarged, fitted } from './crop'

test('the shorter side spans the frame', () => {
  expect(fitted({ width: 1000, height: 2000 })).toEqual({ width: 600, height: 1200 })
  expect(fitted({ width: 800, height: 400 })).toEqual({ width: 1200, height: 600 })
})

test('the picture always fills the frame', () => {
  const size = { width: 600, height: 1200 }
  expect(clamped({ x: 50, y: 80, zoom: 1 }, size)).toEqual({ x: 0, y: 0, zoom: 1 })
  expect(clamped({ x: -50, y: -900, zoom: 1 }, size)).toEqual({ x: 0, y: -600, zoom: 1 })
  // shrinking back from an enlarged corner pulls the picture along
  expect(enlarged({ x: -600, y: -1800, zoom: 2 }, size, 0.1, { x: 600, y: 600 })).toEqual({ x: 0, y: -600, zoom: 1 })
})

test('what lies between the fingers stays there', () => {
  const size = { width: 600, height: 600 }
  const { x, y, zoom } = enlarged({ x: 0, y: 0, zoom: 1 }, size, 2, { x: 300, y: 150 })
  expect([(300 - x) / zoom, (150 - y) / zoom, zoom]).toEqual([300, 150, 2])
})
