import { CAT, DOG } from '@/domain/pet/kinds'
import type { Pet } from '@/store/types'
import { CATEGORY_MAP, type Category, type SubCategory } from '@/domain/goods/mallCategories'

/** The kinds of pet that a user has. */
export interface PetKinds {
  cat: boolean
  dog: boolean
  other: boolean
}

export function petKindsOf(pets: Pet[]): PetKinds {
  const kinds = pets.map(({ petKindof }) => Number(petKindof))
  return {
    cat: kinds.includes(CAT),
    dog: kinds.includes(DOG),
    other: kinds.some(kind => kind !== CAT && kind !== DOG),
  }
}

/** The kind of pet of a user who has only cats or only dogs; they see goods for that kind alone. */
export function onlyKindOf({ cat, dog, other }: PetKinds) {
  if (other || cat === dog) return undefined
  return cat ? 'cat' : 'dog'
}

export const CURE = '5'
export const BATH = '6'
/** Whether the goods of a category are services of hospitals near the user. */
export const isNearby = ({ id }: Category) => id === CURE || id === BATH

export const findCategory = (id?: string) =>
  Object.values(CATEGORY_MAP).find(category => category.id === id) ?? CATEGORY_MAP.health

/** The sub-categories that suit the user's pets. The first one stands for all goods and always stays. */
export function suitableSubs({ subList }: Category, kinds: PetKinds) {
  const kind = onlyKindOf(kinds)
  return subList.filter(
    ({ categoryId, catId, dogId }, index) => !index || !kind || categoryId || (kind === 'cat' ? catId : dogId),
  )
}

function classesOf({ categoryId, catId, dogId }: SubCategory, { cat, dog }: PetKinds) {
  if (categoryId) return categoryId
  const neither = !cat && !dog
  const ids = [(cat || neither) && catId, (dog || neither) && dogId]
  return [...new Set(ids.filter(Boolean).join(',').split(','))].join(',')
}

/** The classes of goods of one sub-category; the first sub-category has those of all others. */
export const classIds = (subs: SubCategory[], sub: SubCategory, kinds: PetKinds) =>
  (sub === subs[0] ? subs.slice(1) : [sub])
    .map(one => classesOf(one, kinds))
    .filter(Boolean)
    .join(',')

/** Of classes for both kinds of pet, the mall lists the goods for cats (1), for dogs (2) or all (0). */
export function petType({ cat, dog }: PetKinds) {
  if (cat === dog) return 0
  return cat ? 1 : 2
}
