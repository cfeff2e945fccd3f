import type { Pet } from '@/store/types'
import { filePath } from '@/utils/images/hosts'
import { CAT, DOG, EXOTIC } from './kinds'
import { stageAt } from './stages'

/** The short name of a pet's stage of life; nothing where its birthday is not known. */
export const petStage = (birthday?: string, now?: Date) => stageAt(birthday, now)?.short

/** 1 is male. */
export const petSexText = ({ petSex }: Partial<Pet>) => (Number(petSex) === 1 ? '公' : '母')

export const neuteringText = (petNeutering: unknown) => (Number(petNeutering) === 1 ? '已绝育' : '未绝育')

/** Breed, sex and age, as far as they are known. */
export const petFacts = (pet: Partial<Pet>) =>
  [pet.petVarietyStr, petSexText(pet), pet.ageStr].filter(text => text !== undefined && text !== '')

const folder = `${filePath}/tavro/index/default_avatar_`
/** Pictures for pets without one of their own, by kind. */
export const PET_AVATAR_MAP: Record<number, string | undefined> = {
  [CAT]: `${folder}cat.png`,
  [DOG]: `${folder}dog.png`,
  [EXOTIC]: `${folder}yichon.png`,
}

/** "猫-布偶猫" */
export const petKindText = ({ petKindofStr, petVarietyStr }: Partial<Pet>) =>
  `${/^其[他它]$/.test(petKindofStr ?? '') ? '异宠' : (petKindofStr ?? '')}-${petVarietyStr || '未知'}`

/** Names the first fact that a doctor needs and the pet's record lacks. */
export function validatePet(pet: Partial<Pet>): string | undefined {
  const facts: [label: string, isKnown: unknown][] = [
    ['性别', pet.petSex],
    ['类型', pet.petKindofStr],
    ['品种', pet.petVarietyStr],
    ['昵称', pet.petName],
    ['年龄', pet.petBirthday],
    ['绝育', [0, 1].includes(Number(pet.petNeutering ?? NaN))],
  ]
  const missing = facts.find(([, isKnown]) => !isKnown)
  return missing && `宠物${missing[0]}信息为空，请前往[我的-我的宠物]完善。`
}
