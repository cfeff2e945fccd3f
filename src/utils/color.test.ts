/*
 * Checks hex parsing, the two ways of fading and the removal of transparency against exact values.
 */
import { expect, test } from 'vitest'
import { colorFade, hexRgb, opaque } from './color'

// Short forms double each digit: the 8 of #f008 becomes 88, which is 136 of 255.
test.each([
  ['transparent', [0, 0, 0, 0]],
  ['#FFF', [255, 255, 255, 1]],
  ['f0c', [255, 0, 204, 1]],
  ['#ff000080', [255, 0, 0, 128 / 255]],
  ['#f008', [255, 0, 0, 136 / 255]],
  ['#ff00', [255, 255, 0, 0]],
])('reads %s', (hex, [red, green, blue, alpha]) => expect(hexRgb(hex)).toEqual({ red, green, blue, alpha }))

test.each(['white', '#fffff', '#fffffff', '#ggg', '', 'rgb(0,0,0)', undefined as never])('refuses %s', hex =>
  expect(() => hexRgb(hex)).toThrow(new TypeError('Expected a valid hex string')),
)

test('a colour comes out of nothing evenly, and takes over from another one half-way', () => {
  // Alpha is not capped: distance 200 over length 100 gives 2.
  const background = colorFade('transparent', '#fff', 100)
  expect([0, 50, 200].map(background)).toEqual(['rgba(255,255,255,0)', 'rgba(255,255,255,0.5)', 'rgba(255,255,255,2)'])
  // Half is 50 here, so 25 gives 1 - 25/50 = 0.5 of white and 75 gives 75/50 - 1 = 0.5 of black.
  const text = colorFade('#fff', '#000', 100)
  expect([0, 25, 50, 75, 100].map(text)).toEqual([
    'rgba(255,255,255,1)',
    'rgba(255,255,255,0.5)',
    'rgba(255,255,255,0)',
    'rgba(0,0,0,0.5)',
    'rgba(0,0,0,1)',
  ])
  expect(['transparent', '#fff', text(75)].map(color => opaque(color, '#111'))).toEqual(['#111', '#fff', 'rgb(0,0,0)'])
})
