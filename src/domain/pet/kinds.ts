import type { Pet } from '@/store/types'

/* The kinds of pets as most services number them (`petKindof`). */
export const CAT = 1000
export const DOG = 1001
/** all others */
export const EXOTIC = 1002

/** The kind of a pet as the booking services count it: cats, dogs, others. */
export const petTypeCode = ({ petKindof }: Partial<Pet>) => ({ [CAT]: 1, [DOG]: 2 })[Number(petKindof)] ?? 3
