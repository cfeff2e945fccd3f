import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import type { Pet } from '@/store/types'
import { areStored, breedFacts, firstBirthday, formOf, type PetForm, recordOf, validatePetForm } from './form'

const filled: PetForm = {
  ...formOf(),
  petName: ' 小 满 ',
  petBirthday: '2026-03-08',
  petSex: 2,
  petVariety: 1002,
  petVarietyStr: '布偶猫',
  petNeutering: 0,
}

it.each<[facts: Partial<PetForm>, problem: string | null]>([
  [{}, null],
  [{ petName: ' \u3000 ', petBirthday: '' }, '请填写宠物姓名'],
  [{ petBirthday: '', petSex: undefined }, '请选择宠物生日'],
  [{ petSex: undefined, petVariety: undefined }, '请选择宠物性别'],
  [{ petVariety: undefined }, '请选择宠物品种'],
  [{ petNeutering: undefined }, '请选择是否绝育'],
])('misses in a form with %j: %s', (facts, problem) => {
  expect(validatePetForm({ ...filled, ...facts })).toBe(problem)
})

it('sends a new pet as the service reads it, and an old one with all that the service has said of it', () => {
  const user = { userId: 'U1', openId: 'o1' }
  expect(recordOf(filled, user)).toMatchObject({
    id: 0,
    userId: 'U1',
    openId: 'o1',
    petName: '小满',
    petBirthday: '2026-03-08 00:00:00',
    petKindofStr: '猫',
  })
  const old = formOf({ petId: 'P1', id: 7, userId: 'U9', petBirthday: '2020-01-02 00:00:00', faceId: 'F1' })
  expect(recordOf(old, user)).toMatchObject({ id: 7, userId: 'U9', faceId: 'F1', petBirthday: '2020-01-02 00:00:00' })
})

it.each<[changes: Partial<PetForm>, stored: object, isSaved: boolean]>([
  [{ petName: ' 小 满 ', petSex: 2, petBirthday: '2026-03-08' }, { petSex: '2', petVarietyStr: '布偶' }, true],
  [{ petRemark: '怕生' }, { petRemark: '' }, false],
  [{ petBirthday: '2026-03-09' }, {}, false],
])('a pet changed by %j and stored with %j: saved is %s', (changes, stored, isSaved) => {
  const pet = { ...filled, petName: '小满', petBirthday: '2026-03-08 00:00:00', ...stored }
  const record = recordOf({ ...filled, ...changes }, {})
  expect([areStored(changes, record, pet as Pet), areStored(changes, record)]).toEqual([isSaved, false])
})

it('lets turtles be older than cats', () => {
  const today = dayjs('2026-05-07')
  const choice = { item: { name: '陆龟', item: { petDictId: '1079' } }, kindof: '1002' }
  const turtle = { ...filled, ...breedFacts(choice) }
  expect(turtle).toMatchObject({ petKindof: 1002, petVariety: 1079, petName: filled.petName })
  expect([filled, turtle].map(form => firstBirthday(form, today))).toEqual(['2006-05-07', '1906-05-07'])
})
