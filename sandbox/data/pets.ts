import { readTime, table, time } from '../core/state'
import { LIN, type User } from './users'

export interface Pet {
  petId: string
  id: number
  userId: string
  petName: string
  petAvatar: string
  /** 1 male, 2 female */
  petSex: number
  petBirthday: string
  petHomeday: string
  /** 1000 cat, 1001 dog, 1002 other */
  petKindof: number
  petKindofStr: string
  petVariety: number
  petVarietyStr: string
  petLong: number
  petWeight: number
  petHeight: number
  petNeutering: number
  petVaccinated: number
  petDeworming: number
  petSource: number
  /** 0 at home, 2 reported lost */
  petStatus: number
  petRemark: string
  dogLicenceCode: string
  dogVaccinateCode: string
  /** nose print and number of the identity card, once they are registered */
  faceId: string
  petCode: string
  insuranceFaceId: string
  /** taken out of the list by its owner */
  hidden?: boolean
}

/** The fields that a new pet starts with. */
export const blankPet = {
  petAvatar: '',
  petHomeday: '',
  petLong: 0,
  petWeight: 0,
  petHeight: 0,
  petNeutering: 0,
  petVaccinated: -1,
  petDeworming: -1,
  petSource: 3,
  petStatus: 0,
  petRemark: '',
  dogLicenceCode: '',
  dogVaccinateCode: '',
  faceId: '',
  petCode: '',
  insuranceFaceId: '',
}

export const NUOMI = 'P2001'
export const KELE = 'P2002'

const born = (months: number) => `${time().subtract(months, 'month').format('YYYY-MM')}-08 00:00:00`
export const birthdayOfNuomi = () => born(15)

export const pets = table<Pet>('pets', () => [
  {
    ...blankPet,
    id: 2001,
    petId: NUOMI,
    userId: LIN,
    petName: '糯米',
    petAvatar: '/sandbox-picture/avatar/cat-nuomi.png',
    petSex: 2,
    petBirthday: birthdayOfNuomi(),
    petKindof: 1000,
    petKindofStr: '猫',
    petVariety: 1003,
    petVarietyStr: '英国短毛猫',
    petWeight: 4.2,
    petNeutering: 1,
    petVaccinated: 1,
    petDeworming: 1,
  },
  {
    ...blankPet,
    id: 2002,
    petId: KELE,
    userId: LIN,
    petName: '可乐',
    petAvatar: '/sandbox-picture/avatar/dog-kele.png',
    petSex: 1,
    petBirthday: born(38),
    petKindof: 1001,
    petKindofStr: '犬',
    petVariety: 1082,
    petVarietyStr: '威尔士柯基犬',
    petWeight: 11.5,
    petVaccinated: 1,
    petDeworming: 1,
    dogLicenceCode: '京A2023061208',
    faceId: 'F2002',
    petCode: '110105202300002002',
  },
])

/** A pet of a user, unless they have taken it out of their list. */
export const findPet = ({ userId }: User, petId: string) =>
  pets.find(pet => pet.petId === petId && pet.userId === userId && !pet.hidden)

const monthsSince = (birthday: string) => time().diff(time(readTime(birthday)), 'month')

export function ageText(birthday: string) {
  const months = Math.max(0, monthsSince(birthday))
  const years = Math.floor(months / 12)
  const rest = months % 12 ? `${months % 12}个月` : ''
  return years ? `${years}岁${rest}` : rest || '未满月'
}

/** Human years are 15 after a year, 24 after two, then 4 more each year. */
function humanYears(years: number) {
  if (years < 1) return years * 15
  return years < 2 ? 15 + (years - 1) * 9 : 24 + (years - 2) * 4
}
export const humanAge = (birthday: string) => `${Math.round(humanYears(monthsSince(birthday) / 12))}岁`
