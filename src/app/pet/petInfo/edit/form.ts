import type { BreedChoice } from '@/components/pet/services'
import { CAT, DOG, EXOTIC } from '@/domain/pet/kinds'
import type { Pet, UserInfo } from '@/store/types'
import { chinaTime, dateText } from '@/utils/dates'
import type { Flag, Id } from '@/utils/wire'
import { validateField } from '@/utils/validate'

/** A pet as its owner fills it in; sex, breed and neutering are open at first. */
export type PetForm = Omit<Pet, 'petVariety'> & {
  petName: string
  petAvatar: string
  /** YYYY-MM-DD */
  petBirthday: string
  petKindof: number
  petVariety?: number
  petVarietyStr: string
}

export const kinds = [
  { value: CAT, picture: 'cat', text: '猫咪', name: '猫' },
  { value: DOG, picture: 'dog', text: '狗狗', name: '犬' },
  { value: EXOTIC, picture: 'exotic', text: '异宠', name: '其它' },
] as const

export const sexes = [
  { text: '男', value: 1 },
  { text: '女', value: 2 },
]
export const neuterings: { text: string; value: Flag }[] = [
  { text: '否', value: 0 },
  { text: '是', value: 1 },
]

const blank: PetForm = {
  petId: '',
  petAvatar: '',
  petName: '',
  petBirthday: '',
  petHomeday: '',
  petKindof: CAT,
  petLong: 0,
  petWeight: 0,
  petVaccinated: -1,
  petDeworming: -1,
  petHeight: 0,
  petSource: 3,
  petStatus: 0,
  petRemark: '',
  petVarietyStr: '',
  dogLicenceCode: '',
  dogVaccinateCode: '',
}

/** The service may send a number as text. */
const numberOf = (value?: Id | null) => (value == null || value === '' ? undefined : Number(value))

export function formOf(pet?: Partial<Pet>): PetForm {
  const form = { ...blank, ...pet }
  return {
    ...form,
    petName: form.petName ?? '',
    petBirthday: dateText(pet?.petBirthday),
    petHomeday: dateText(pet?.petHomeday),
    petKindof: Number(form.petKindof),
    petVariety: numberOf(form.petVariety),
    petSex: numberOf(form.petSex),
    petNeutering: numberOf(form.petNeutering) as Flag | undefined,
  }
}

/** What a breed of the picker changes in the form. */
export const breedFacts = ({ item, kindof }: Pick<BreedChoice, 'item' | 'kindof'>) => ({
  petVarietyStr: item.name,
  petVariety: Number(item.item.petDictId),
  petKindof: Number(kindof),
})

/** breeds of turtles */
const LONG_LIVED = [1079, 3113]

/** A pet's earliest possible birthday. */
export const firstBirthday = ({ petVariety = 0 }: PetForm, today = chinaTime()) =>
  today.subtract(LONG_LIVED.includes(petVariety) ? 120 : 20, 'year').format('YYYY-MM-DD')

const nameOf = ({ petName }: PetForm) => petName.replace(/\s/g, '')

/** The first thing that is missing. */
export const validatePetForm = (form: PetForm) =>
  validateField(
    { ...form, petName: nameOf(form) },
    {
      petName: '请填写宠物姓名',
      petBirthday: '请选择宠物生日',
      petSex: '请选择宠物性别',
      petKindof: '请选择宠物种类',
      petVariety: '请选择宠物品种',
      petNeutering: { message: '请选择是否绝育', allow: [0] },
    },
    false,
  )

/** The record as the service takes it. */
export const recordOf = (form: PetForm, { userId, openId = '' }: UserInfo) => ({
  ...form,
  id: Number(form.id ?? 0),
  userId: form.userId ?? userId,
  petName: nameOf(form),
  petBirthday: `${form.petBirthday} 00:00:00`,
  petHomeday: '',
  petKindof: Number(form.petKindof),
  petVariety: Number(form.petVariety),
  petVaccinated: Number(form.petVaccinated),
  petDeworming: Number(form.petDeworming),
  petKindofStr: kinds.find(({ value }) => value === Number(form.petKindof))?.name ?? '其它',
  openId,
})
export type PetRecord = ReturnType<typeof recordOf>

/** Whether a pet is stored with all that its owner has changed in the form. */
export function areStored(changes: Partial<PetForm>, record: PetRecord, pet?: Pet) {
  if (!pet) return false
  const [sent, stored] = [formOf(record), formOf(pet)]
  return (Object.keys(changes) as (keyof PetForm)[]).every(
    // a breed is known by its number, and its name may be written in several ways
    field => field === 'petVarietyStr' || String(sent[field] ?? '') === String(stored[field] ?? ''),
  )
}
