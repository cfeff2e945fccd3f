import type { Pet } from '@/store/types'
import { filePath } from '@/utils/images/hosts'

/** The stages of a pet's life with the last month of each. */
const stages = [
  [7, '幼年期'],
  [94, '青年期'],
  [120, '成年期'],
  [9999, '老年期'],
] as const

/** The stage of life of a pet; nothing where its birthday is not known. Birthdays are written "2024-03-08 00:00:00". */
export function petStage(birthday = '', now = new Date()): string | undefined {
  const [year = NaN, month = NaN, day = NaN] = birthday.split(/\D+/).map(Number)
  const months = (now.getFullYear() - year) * 12 + now.getMonth() + 1 - month
  // a month without the birthday's number is full on its last day
  const lastDay = new Date(now.getFullYear(), now.getMonth() + 1, 0).getDate()
  const age = now.getDate() < Math.min(day, lastDay) ? months - 1 : months
  return stages.find(([last]) => age <= last)?.[1]
}

export const petSexText = ({ petSex }: Partial<Pet>) => (Number(petSex) === 1 ? '公' : '母')

/** Breed, sex and age, as far as they are known. */
export const petFacts = (pet: Partial<Pet>) =>
  [pet.petVarietyStr, petSexText(pet), pet.ageStr].filter(text => text !== undefined && text !== '')

const folder = `${filePath}/tavro/index/default_avatar_`
/** What stands for a pet without a picture of its own. */
export const PET_AVATAR_MAP: Record<number, string | undefined> = {
  1000: `${folder}cat.png`,
  1001: `${folder}dog.png`,
  1002: `${folder}yichon.png`,
}
