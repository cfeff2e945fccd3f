/*
 * Checks that tag codes decide what can be booked, and that opening hours lose their seconds.
 */
import { expect, test } from 'vitest'
import { isBookable } from './hospital'
import { openingText } from './openingHours'

test('a hospital offers what its tags say', () => {
  // The second tag has no code; it is compared as the text "undefined" and so matches neither
  // kind.
  const tagObjects = [{ tagCode: '5502' }, { tagName: '停车' }]
  expect([isBookable({ tagObjects }, 1), isBookable({ tagObjects }, 2), isBookable({ tagObjects: null }, 2)]).toEqual([
    false,
    true,
    false,
  ])
})

test.each([
  ['09:00:00', '21:30:00', '09:00-21:30'],
  ['09:00', '21:30', '09:00-21:30'],
  ['09:00:00', '', '全天'],
])('open from %s to %s reads %s', (hospitalOpeningHours, hospitalCloseingHours, text) =>
  expect(openingText({ hospitalOpeningHours, hospitalCloseingHours })).toBe(text),
)
