import { subject } from '../core'
import { ageText, humanAge, pets } from '../data/pets'
import type { User } from '../data/users'

const petsOf = ({ userId }: User) => pets.filter(pet => pet.userId === userId && !pet.hidden)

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
})
