import type { PetKind } from './categories'

/* The mall marks goods for a kind of care with three tags: "830-863-837" is for dogs, teeth, puppies. */

const pets: Record<string, PetKind | undefined> = { 830: 'dog', 839: 'cat' }
/** classes of goods by the tag of their care */
const classes: Record<string, number[] | undefined> = {
  863: [1158, 1174, 1175],
  836: [1045, 1046, 1171, 1124, 1089],
  845: [1157, 1044, 1173],
  854: [1048, 1047, 1170],
  827: [1152, 1154, 1172],
}

/** The pet and the classes of goods that a group of tags names. */
export function readCareTags(tagGroup: string) {
  const [pet = '', care = ''] = tagGroup.split(',')[0]!.split('-')
  return { pet: pets[pet], classes: classes[care] ?? [] }
}
