import { expect, test } from 'vitest'
import { type MergeUserRecord, sortRecords } from './records'

const own: MergeUserRecord = { id: 'a', name: '林小满', sex: 2, relation: 1 }
const same: MergeUserRecord = { id: 'b', name: '林小满', sex: 1, relation: -1 }
const other: MergeUserRecord = { id: 'c', name: '林满', sex: 2, relation: -1 }
const stranger: MergeUserRecord = { id: 'd', name: '王一', sex: 1, relation: 0, notMe: true }

test.each<[string, MergeUserRecord[], string[], string[], string[]]>([
  ['only the account itself', [own, stranger], [], [], ['d']],
  ['the same name, another sex', [own, same], ['sex'], ['b'], []],
  ['another name', [own, other, stranger], ['name'], ['c'], ['d']],
  ['both differ', [own, same, other], ['name', 'sex'], ['b', 'c'], []],
])('%s', (_, records, steps, link, noLink) => {
  const sorted = sortRecords(records)
  expect(sorted.steps.map(({ name }) => name)).toEqual(steps)
  expect(sorted.link.map(({ id }) => id)).toEqual(link)
  expect(sorted.noLink.map(({ id }) => id)).toEqual(noLink)
  expect(sorted.detail).toMatchObject({ name: '林小满' })
})
