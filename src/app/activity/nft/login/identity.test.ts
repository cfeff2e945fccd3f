import { expect, it } from 'vitest'
import { isValid } from './identity'

it.each([
  ['person_name', ['林小满', '阿依古丽·买买提', 'Anna·Lin'], ['林', '林Lin', '', '林小满1']],
  ['mobile', ['13800000001'], ['23800000001', '1380000000', '138000000011']],
  ['id_card', ['11010519940520001X', '110105940520123'], ['11010519940520001x', '110105199413200011', '1101051994']],
] as const)('knows a sound %s', (name, sound, unsound) => {
  expect(sound.filter(text => !isValid(name, text))).toEqual([])
  expect(unsound.filter(text => isValid(name, text))).toEqual([])
})
