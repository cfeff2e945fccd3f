import { beforeEach, expect, it } from 'vitest'
import { breedSections } from '@/components/pet/breedSections'
import { fakeServices, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { findBreeds, forgetBreeds, loadBreeds } from './breeds'

beforeEach(restart)

const breed = (petDictId: number, petDictParentId: number, firstLetter: string, petDictName: string) => ({
  petDictId,
  petDictParentId,
  firstLetter,
  petDictName,
  petDictShortName: petDictName.slice(0, 2),
})
const result = [
  breed(1, 1000, 'Y', '英国短毛猫'),
  breed(2, 1001, 'B', '边境牧羊犬'),
  breed(3, 1000, 'B', '布偶猫'),
  breed(4, 1000, 'Y', '异国短毛猫'),
]

it('groups the breeds of a kind by letter and finds them by name', async () => {
  const services = fakeServices({ [$api.petVarietyDic]: { code: 0, success: true, statusCode: 200, result } })
  forgetBreeds()
  await loadBreeds()
  const [, breeds] = await loadBreeds()
  expect(services.asked($api.petVarietyDic)).toHaveLength(1)

  const names = breedSections(breeds, '1000').map(({ letter, data }) => [letter, ...data.map(one => one.petDictName)])
  expect(names).toEqual([
    ['B', '布偶猫'],
    ['Y', '英国短毛猫', '异国短毛猫'],
  ])
  expect(findBreeds(breeds, 1000, '短毛').map(({ petDictId }) => petDictId)).toEqual([1, 4])
  expect([...findBreeds(breeds, 1000, ''), ...breedSections(breeds, 1002)]).toEqual([])
})

it('keeps no breeds that did not arrive', async () => {
  const services = fakeServices({ [$api.petVarietyDic]: { code: 1, success: false, statusCode: 500, message: '稍后' } })
  forgetBreeds()
  expect((await loadBreeds())[0]).toBeTruthy()
  services.answers[$api.petVarietyDic] = { code: 0, success: true, statusCode: 200, result }
  expect((await loadBreeds())[1]).toHaveProperty('1000')
})
