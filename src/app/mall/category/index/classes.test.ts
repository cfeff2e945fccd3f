import { expect, it } from 'vitest'
import type { Pet } from '@/store/types'
import { classIds, findCategory, petKindsOf, petType, suitableSubs } from './classes'

const pets = (...kinds: number[]) => kinds.map(petKindof => ({ petId: String(petKindof), petKindof })) as Pet[]

function listed(id: string, petKinds: number[], name = '全部商品') {
  const kinds = petKindsOf(pets(...petKinds))
  const subs = suitableSubs(findCategory(id), kinds)
  const sub = subs.find(one => one.name === name)
  return { names: subs.map(one => one.name), ids: sub && classIds(subs, sub, kinds), type: petType(kinds) }
}

it('leaves out what is not for the only kind of pet', () => {
  expect(listed('3', [1000]).names).toEqual(['全部商品', '罐头湿粮', '肉类零食', '猫草薄荷', '休闲零食'])
  expect(listed('3', [1000, 1002]).names).toHaveLength(7)
  expect(listed('5', [1001], '权益卡').ids).toBe('1183,1210,1207')
})

it.each<[id: string, kinds: number[], name: string, ids: string, type: number]>([
  ['2', [1001], '全部商品', '1075,1076,1077,1078', 2],
  ['2', [], '全部商品', '1110,1075,1111,1076,1112,1077,1113,1078', 0],
  ['5', [1000, 1001], '绝育手术', '1152,1172,1154', 0],
  ['3', [1000], '猫草薄荷', '1116', 1],
])('asks for the classes of category %s for the pets %j, %s', (id, kinds, name, ids, type) => {
  expect(listed(id, kinds, name)).toMatchObject({ ids, type })
})
