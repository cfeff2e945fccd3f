import { expect, it } from 'vitest'
import { isFor, isHidden } from './display'

const at = (hour: number) => Date.UTC(2023, 4, 1, hour)

/** display, from when it shows, from when it hides; the hours of a day in which it shows */
it.each<[string | undefined, number | undefined, number | undefined, number[]]>([
  ['show', undefined, undefined, [9, 10, 11, 12, 13]],
  ['hide', undefined, undefined, []],
  ['timedDisplay', 10, undefined, [11, 12, 13]],
  ['timedDisplay', undefined, undefined, [9, 10, 11, 12, 13]],
  ['timedhiding', undefined, 12, [9, 10, 11, 12]],
  ['timedhiding', undefined, undefined, []],
  ['timedShowHide', 10, 12, [11]],
  ['timedShowHide', 12, 10, [9, 10, 12, 13]],
  ['timedShowHide', 11, 11, []],
  ['timedShowHide', 10, undefined, [10, 11, 12, 13]],
  ['timedShowHide', undefined, 12, [9, 10, 11, 12]],
  ['timedShowHide', undefined, undefined, [9, 10, 11, 12, 13]],
])('%s from %s to %s', (display, show, hide, shown) => {
  const widget = {
    compName: 'MpText',
    display,
    timedDisplay: show === undefined ? undefined : at(show),
    // operators' tools write texts as well
    timedhiding: hide === undefined ? undefined : String(at(hide)),
    hidden: display !== 'hide',
  }
  expect([9, 10, 11, 12, 13].filter(hour => !isHidden(widget, at(hour)))).toEqual(shown)
})

it('keeps what was published where nothing else is set, and new users’ widgets for them', () => {
  expect([true, false, undefined].map(hidden => isHidden({ compName: 'MpText', hidden }))).toEqual([true, false, false])
  const forNew = (compName: string, isNew: boolean) => isFor({ compName, newUserOnly: true }, isNew)
  expect([forNew('MpText', true), forNew('MpText', false), forNew('MpSimpleVote', false)]).toEqual([true, false, true])
})
