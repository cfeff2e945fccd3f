import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { careGoods } from './careGoods'

const born = (months: number) => dayjs().subtract(months, 'month').format('YYYY-MM-DD 00:00:00')

it('asks the mall for what suits kind and age', () => {
  const dog = { petKindof: 1001, petBirthday: born(24) }
  expect(careGoods('vaccine', dog)).toEqual({
    ids: '1052776001,1039350001',
    tagGroup: '830-845-846,830-845-966',
  })
  expect(careGoods('mouth', { ...dog, petBirthday: born(3) }).tagGroup).toBe('830-863-837,830-863-966')
  expect(careGoods('sterilization', { petKindof: 1000, petBirthday: born(150) })).toEqual({
    ids: '',
    tagGroup: '839-827-855,839-827-966',
  })
  expect(careGoods('physical', { petKindof: 1000, petBirthday: born(150) }).ids).toBe('1043840004')
})
