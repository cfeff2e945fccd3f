/*
 * Serves the medical records of a pet, as a paged list or singly, each joined with the fields from
 * `petOfRecord`. Both handlers look the pet up for the current user before they answer.
 */
import { subject } from '../core'
import { medRecords, petOfRecord } from '../data/medRecords'
import { findPet } from '../data/pets'

export default subject({
  'GET /customer-api/pet/med-record-list': ({ me, text, answer, refuse, page }) => {
    const pet = findPet(me, text('pet_id'))
    if (!pet) return refuse('宠物不存在')
    const own = medRecords.filter(({ pet_id }) => pet_id === pet.petId)
    const { rows, total } = page(own)
    return answer(
      rows.map(record => ({ ...record, ...petOfRecord(record) })),
      { total },
    )
  },
  'GET /customer-api/pet/med-record-info': ({ me, text, refuse, answer }) => {
    const record = medRecords.find(({ orgid, reg_id }) => orgid === text('orgid') && reg_id === text('reg_id'))
    // An unknown record and a pet that is not the user's get the same refusal.
    if (!record || !findPet(me, record.pet_id)) return refuse('没有找到病历')
    return answer(null, { ...record, ...petOfRecord(record) })
  },
})
