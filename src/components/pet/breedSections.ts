import { type IndexSection, sectionsByLetter } from '@/components/control/uniIndexedList/sections'
import { type Breeds, breedsOf, type PetVarietyItem } from '@/domain/pet/breeds'
import type { Id } from '@/utils/wire'

/** The breeds of a kind under their letters, in the form of `UniIndexedList`. */
export const breedSections = (breeds: Breeds | undefined, kind: Id): IndexSection<PetVarietyItem>[] =>
  sectionsByLetter(
    breedsOf(breeds, kind).map(entry => ({ letter: entry.firstLetter, entry })),
    ({ entry }) => entry,
  )
