/*
 * Keeps the profiles of users' pets and serves the breed lists for choosing one. Adding and
 * updating both pass through readFacts, which returns cleaned fields or a message as a plain
 * string, so callers test the type before they store anything. Hiding a pet only sets a flag on
 * its row in the shared `pets`, and petsOf leaves such rows out.
 */
import { newId, subject } from '../core'
import { findBreed, breeds, petKinds, popularBreeds } from '../data/breeds'
import { ageText, blankPet, findPet, humanAge, type Pet, pets } from '../data/pets'
import type { User } from '../data/users'

/**
 * Hidden pets drop out of the list, the tags and the limit of 20 alike.
 */
const petsOf = ({ userId }: User) => pets.filter(pet => pet.userId === userId && !pet.hidden)

/** The fields that owners can edit. Nose print, identity card and a reported loss change in other ways. */
const ownFacts = [
  'petName',
  'petAvatar',
  'petBirthday',
  'petHomeday',
  'petSex',
  'petKindof',
  'petVariety',
  'petLong',
  'petWeight',
  'petHeight',
  'petNeutering',
  'petVaccinated',
  'petDeworming',
  'petRemark',
  'dogLicenceCode',
  'dogVaccinateCode',
] as const

/** The facts as the service keeps them, or what is wrong with them. */
function readFacts(sent: Partial<Pet>): Partial<Pet> | string {
  // Copies only the editable fields that were sent. Leaving out undefined ones matters on update,
  // where Object.assign would otherwise overwrite stored values with undefined.
  const facts: Partial<Pet> = Object.fromEntries(
    ownFacts.flatMap(name => (sent[name] === undefined ? [] : [[name, sent[name]]])),
  )
  const breed = findBreed(Number(facts.petVariety))
  const name = String(facts.petName ?? '').trim()
  if (!name || name.length > 10) return '请填写宠物姓名，最多10个字'
  // The breed must belong to the kind that was sent along, compared as numbers.
  if (!breed || breed.petDictParentId !== Number(facts.petKindof)) return '请选择宠物品种'
  // Only the start is matched, so a time may follow the date.
  if (!/^\d{4}-\d\d-\d\d/.test(facts.petBirthday ?? '')) return '请选择宠物生日'
  if (![1, 2].includes(Number(facts.petSex))) return '请选择宠物性别'
  // The names of kind and breed come from the dictionary, so they agree with the stored ids.
  return {
    ...facts,
    petName: name,
    petKindofStr: petKinds[breed.petDictParentId]!.name,
    petVarietyStr: breed.petDictName,
  }
}

export default subject({
  'GET /customer-api/pet/list-new': ({ me }) =>
    petsOf(me).map(pet => ({
      ...pet,
      ageStr: ageText(pet.petBirthday),
      ageConversionStr: humanAge(pet.petBirthday),
    })),

  'GET /customer-api/customer/querypettag': ({ user }) =>
    (user ? petsOf(user) : []).map(({ petId, petKindofStr, petVarietyStr }) => ({
      petId,
      tags: [petKindofStr, petVarietyStr],
    })),

  'POST /scrm-organization-api/pet/addScrmPetInfoForMini': ({ me, body, refuse }) => {
    // Only the first pet of the array is read. A missing one becomes an empty object, which
    // readFacts refuses for lack of a name.
    const facts = readFacts((body.pets as Partial<Pet>[] | undefined)?.[0] ?? {})
    if (typeof facts === 'string') return refuse(facts, 4000)
    if (petsOf(me).length >= 20) return refuse('最多添加20只宠物', 4000)
    const id = newId()
    const petId = `P${id}`
    // Later spreads win: blank defaults, then the owner's facts, then the id and owner set here.
    pets.push({ ...blankPet, ...facts, id, petId, userId: me.userId } as Pet)
    return [petId]
  },
  'POST /scrm-organization-api/pet/updateScrmPetInfoForMini': ({ me, text, body, refuse }) => {
    const pet = findPet(me, text('petId'))
    if (!pet) return refuse('宠物不存在')
    // Name, breed, birthday and sex have to be sent with each update, as readFacts demands them;
    // optional fields left out keep their stored values.
    const facts = readFacts(body as Partial<Pet>)
    if (typeof facts === 'string') return refuse(facts)
    if (pet.faceId && facts.petVariety !== pet.petVariety) return refuse('宠物已录入鼻纹，不支持修改品种')
    Object.assign(pet, facts)
    return true
  },
  'POST /scrm-mini-api/scrm/hidePet': ({ me, text, refuse }) => {
    const pet = findPet(me, text('petId'))
    if (!pet) return refuse('宠物不存在')
    pet.hidden = true
    return true
  },

  'POST /scrm-mini-api/scrm/varietyDict': () => breeds,
  'POST /scrm-mini-api/banner/list': ({ number }) => popularBreeds(number('bannerType')),
})
