import { expect, test } from 'vitest'
import { searchWord, sliceText, underline } from './text'

test('keys turn into snake case at every depth, values stay', () => {
  const birthday = new Date(0)
  const form = { petName: 'Mimi', PetKind: 1, birthday, weightList: [{ recordDate: 'aB', tagIds: ['xY'] }], note: null }
  expect(underline(form)).toEqual({
    pet_name: 'Mimi',
    pet_kind: 1,
    birthday,
    weight_list: [{ record_date: 'aB', tag_ids: ['xY'] }],
    note: null,
  })
  expect(underline('petName')).toBe('petName')
})

test('a long text is cut between characters', () => {
  expect(sliceText('一二三四五六七八九十百千')).toBe('一二三四五六七八九十...')
  expect(sliceText('一二三', 3)).toBe('一二三')
  expect(sliceText('一🐱三四', 2)).toBe('一🐱...')
  expect(sliceText(null)).toBe(null)
})

test.each([
  ['猫🐱粮', '猫粮'],
  ['👨‍👩‍👧家庭', '家庭'],
  ['1️⃣号 100%', '号 100%'],
  ['疫苗　驱虫®', '疫苗驱虫'],
  ['85g×12（罐）-A', '85g×12（罐）-A'],
])('a search for "%s" asks for "%s"', (typed, word) => expect(searchWord(typed)).toBe(word))
