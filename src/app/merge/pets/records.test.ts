import { expect, test } from 'vitest'
import { type MergePetRecord, mergeRecords, validateChoice, decideRest } from './records'

const own: MergePetRecord = { thirdPetId: 'P1', petName: '糯米', age: '1岁', petGender: 2, kindOf: 1000, relation: 1 }
const same: MergePetRecord = { ...own, thirdPetId: 'T1', petName: '小糯米', age: '', relation: -1, checked: true }
const other: MergePetRecord = { ...own, thirdPetId: 'T2', relation: 0, notMe: true }

test('several records become one pet, the user’s own if it is among them', () => {
  expect([
    validateChoice([own]),
    validateChoice([own, { ...own, thirdPetId: 'P2' }]),
    validateChoice([same, own]),
  ]).toEqual(['必须选中两个以上合并!', '选中了多个已合并的宠物!', ''])
  const { pet, steps } = mergeRecords([same, own])
  expect(steps).toEqual([{ name: 'petName', values: ['小糯米', '糯米'] }])
  expect(pet).toMatchObject({ thirdPetId: 'P1', age: '1岁', link: [{ targetId: 'T1', relation: -1 }] })
  expect(pet).not.toHaveProperty('checked')
})

test('what is left are pets of their own and those of others', () => {
  const { details, noLink } = decideRest([own, same, other])
  expect(details.map(({ link }) => link.map(({ targetId }) => targetId))).toEqual([['T1']])
  expect(noLink.map(({ targetId }) => targetId)).toEqual(['T2'])
})
