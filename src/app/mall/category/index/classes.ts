import type { Pet } from '@/store/types'
import { CATEGORY_MAP, type Category, type SubCategory } from '@/utils/mallCategories'

/** The kinds of pet that a user keeps. */
export interface Keeps {
  cat: boolean
  dog: boolean
  other: boolean
}

export function keptKinds(pets: Pet[]): Keeps {
  const kinds = pets.map(({ petKindof }) => Number(petKindof))
  return {
    cat: kinds.includes(1000),
    dog: kinds.includes(1001),
    other: kinds.some(kind => kind !== 1000 && kind !== 1001),
  }
}

/** The one kind for which the shelves are cut to measure. */
export const onlyKind = ({ cat, dog, other }: Keeps) =>
  other || cat === dog ? undefined : cat ? ('cat' as const) : ('dog' as const)

export const CURE = '5'
export const BATH = '6'
/** Their goods are services of hospitals near the user. */
export const isNearby = ({ id }: Category) => id === CURE || id === BATH

export const findCategory = (id?: string) =>
  Object.values(CATEGORY_MAP).find(category => category.id === id) ?? CATEGORY_MAP.health

/** What of a shelf fits the user's pets; all of it comes first. */
export function fittingSubs({ subList }: Category, keeps: Keeps) {
  const kind = onlyKind(keeps)
  return subList.filter(
    ({ categoryId, catId, dogId }, index) => !index || !kind || categoryId || (kind === 'cat' ? catId : dogId),
  )
}

function classesOf({ categoryId, catId, dogId }: SubCategory, { cat, dog }: Keeps) {
  if (categoryId) return categoryId
  const neither = !cat && !dog
  const ids = [(cat || neither) && catId, (dog || neither) && dogId]
  return [...new Set(ids.filter(Boolean).join(',').split(','))].join(',')
}

/** The classes of goods of one sub-category; the first one holds those of all others. */
export const classIds = (subs: SubCategory[], sub: SubCategory, keeps: Keeps) =>
  (sub === subs[0] ? subs.slice(1) : [sub])
    .map(one => classesOf(one, keeps))
    .filter(Boolean)
    .join(',')

/** Which goods the mall lists for both kinds: 1 those for cats, 2 those for dogs, 0 all. */
export const petType = ({ cat, dog }: Keeps) => (cat === dog ? 0 : cat ? 1 : 2)
