/*
 * Lists hospital records for the current user and applies what the user decides about them. A
 * person record only changes its `relation`, whereas an accepted pet record leaves its table and
 * either updates one of the user's pets or becomes a new one. Records are matched by their own id
 * together with the user's id, so ids in a request reach only records of that user.
 */
import { newId, remove, subject, table, time } from '../core'
import { ageText, blankPet, pets } from '../data/pets'
import { LIN } from '../data/users'

/* Hospital records of people and pets from before they had an account, which the user accepts or rejects as their own. */

interface Person {
  userId: string
  id: string
  name: string
  sex: number
  orgName: string
  /** 1 the user, 0 somebody else, -1 not decided */
  relation: number
}
const persons = table<Person>('hospitalPersons', () => [
  { userId: LIN, id: 'H1', name: '林小满', sex: 1, orgName: 'Tavro望川中心医院', relation: -1 },
  { userId: LIN, id: 'H2', name: '林满', sex: 2, orgName: 'Tavro花坞分院', relation: -1 },
  { userId: LIN, id: 'H3', name: '王一', sex: 1, orgName: 'Tavro花坞分院', relation: -1 },
])

/**
 * `relation` uses the codes of `Person`, though 1 is not stored here, because accepted records are
 * removed.
 */
interface HospitalPet {
  userId: string
  thirdPetId: string
  petName: string
  variety: number
  varietyTxt: string
  age: string
  petGender: number
  kindOf: number
  orgName: string
  relation: number
}
const hospitalPets = table<HospitalPet>('hospitalPets', () => {
  const cat = { userId: LIN, kindOf: 1000, variety: 1003, varietyTxt: '英国短毛猫', petGender: 2, relation: -1 }
  const dog = { ...cat, kindOf: 1001, variety: 1082, varietyTxt: '威尔士柯基犬', petGender: 1 }
  return [
    { ...cat, thirdPetId: 'HP1', petName: '小糯米', age: '1岁', orgName: 'Tavro望川中心医院' },
    { ...dog, thirdPetId: 'HP2', petName: '可乐', age: '3岁', orgName: 'Tavro花坞分院' },
    { ...dog, thirdPetId: 'HP3', petName: '豆包', age: '5岁', orgName: 'Tavro花坞分院' },
  ]
})

/**
 * `targetId` is the `thirdPetId` of a hospital record.
 */
interface Link {
  targetId: string
}
/**
 * The pet as the user wants it after merging, with the hospital records that go into it. Its
 * `thirdPetId` may be the `petId` of a pet the user already has.
 */
type MergedPet = HospitalPet & { link: Link[] }

export default subject({
  'POST /scrm-mini-api/third/queryUserList': ({ me }) => [
    { id: me.userId, name: me.userName, sex: me.userSex, relation: 1 },
    ...persons.filter(({ userId, relation }) => userId === me.userId && relation !== 1),
  ],
  'POST /scrm-mini-api/scrm/updateUser': ({ me, body }) => {
    const {
      detail,
      link = [],
      noLink = [],
    } = body as {
      detail?: { userName?: string; userSex?: number }
      link?: Person[]
      noLink?: Person[]
    }
    if (detail?.userName) me.userName = detail.userName
    // Compared with undefined rather than tested for truth, so that a sex of 0 is still taken
    // over.
    if (detail?.userSex !== undefined) me.userSex = Number(detail.userSex)
    // Only the ids in the list matter. The change is made on the stored rows, not on the copies
    // from the request.
    const decide = (list: Person[], relation: number) => {
      for (const person of persons)
        if (person.userId === me.userId && list.some(({ id }) => id === person.id)) person.relation = relation
    }
    decide(link, 1)
    // Runs second, so a person named in both lists ends up rejected.
    decide(noLink, 0)
    return null
  },

  'POST /scrm-mini-api/third/queryPetList': ({ me }) => {
    const own = pets
      .filter(({ userId, hidden }) => userId === me.userId && !hidden)
      .map(pet => ({
        thirdPetId: pet.petId,
        petName: pet.petName,
        variety: pet.petVariety,
        varietyTxt: pet.petVarietyStr,
        age: ageText(pet.petBirthday),
        petGender: pet.petSex,
        kindOf: pet.petKindof,
        relation: 1,
        source: 1,
      }))
    // Rejected records stay in this list with relation 0, unlike accepted persons, who drop out of
    // theirs. `source` tells the user's pets (1) from hospital records (2).
    return [...own, ...hospitalPets.filter(({ userId }) => userId === me.userId).map(pet => ({ ...pet, source: 2 }))]
  },
  // Accepted records leave the list and become a pet of the user, or part of one.
  'POST /scrm-mini-api/scrm/syncPet': ({ me, body }) => {
    const { details = [], noLink = [] } = body as { details?: MergedPet[]; noLink?: Link[] }
    const isOf = (links: Link[]) => (pet: HospitalPet) =>
      pet.userId === me.userId && links.some(({ targetId }) => targetId === pet.thirdPetId)
    for (const pet of details) {
      const facts = {
        petName: pet.petName,
        petSex: Number(pet.petGender),
        petVariety: Number(pet.variety),
        petVarietyStr: pet.varietyTxt,
      }
      const own = pets.find(({ petId, userId }) => petId === pet.thirdPetId && userId === me.userId)
      // Has to be settled before the linked records are removed below, or no new pet would ever be
      // created.
      const known = hospitalPets.some(isOf(pet.link ?? []))
      // A pet of the user gets the four facts and keeps its birthday and the rest. Without such a
      // pet, a new one needs at least one linked record that exists; otherwise nothing is added.
      if (own) Object.assign(own, facts)
      else if (known) {
        const id = newId()
        // `3岁` gives 3 and so a birthday three years back from today. Text without a leading
        // number, or a 0, counts as one year.
        const years = parseInt(pet.age, 10) || 1
        pets.push({
          ...blankPet,
          ...facts,
          id,
          petId: `P${id}`,
          userId: me.userId,
          petBirthday: time().subtract(years, 'year').format('YYYY-MM-DD 00:00:00'),
          petKindof: Number(pet.kindOf),
          petKindofStr: { 1000: '猫', 1001: '犬' }[Number(pet.kindOf)] ?? '其他',
        })
      }
      remove(hospitalPets, isOf(pet.link ?? []))
    }
    // Accepted records are already gone by now, so a refusal touches only what is left in the
    // table.
    for (const pet of hospitalPets.filter(isOf(noLink))) pet.relation = 0
    return null
  },
})
