/*
 * Keeps two separate sets of health records for pets: vaccineRecords, which also hold hospital
 * entries that users cannot change, and careRecords. Handlers first resolve the pet or record
 * through an own… helper, which throws a refusal unless it belongs to the signed-in user, and only
 * then read or change the shared tables. Lists come back newest first with their total.
 */
import { newId, remove, subject, time } from '../core'
import type { Call } from '../core'
import { CARE_TYPES, careRecords, DEWORMING, latestCare, NEUTERING, VACCINATION, vaccineRecords } from '../data/petCare'
import { findPet } from '../data/pets'

/**
 * Blank values for a care type without a record, so that each row of the reminder list has the
 * same fields.
 */
const none = { day_num: 0, operation_date: '', product_name: '', record_photo: '' }

/** The pet that a call names, which must be the user's own. */
function ownPet({ me, text, refuse }: Call) {
  const pet = findPet(me, text('pet_id'))
  if (!pet) throw refuse('宠物不存在')
  return pet
}
function checkDate(date: string, { refuse }: Call) {
  // Comparing as text is enough because the pattern forces padded digits: '2024-03-09' sorts
  // before '2024-03-10'. Today is accepted, later days are not.
  if (!/^\d{4}-\d\d-\d\d$/.test(date) || date > time().format('YYYY-MM-DD')) throw refuse('请选择正确的日期')
}

/**
 * Works on dates kept as year-month-day text, where alphabetical order is also time order; b
 * before a puts the latest on top.
 */
const newestFirst =
  <Name extends string>(name: Name) =>
  (a: Record<Name, string>, b: Record<Name, string>) =>
    b[name].localeCompare(a[name])

/** A record that the signed-in user has entered for a pet of theirs. */
function ownVaccine(call: Call) {
  const record = vaccineRecords.find(({ id }) => id === call.number('id'))
  if (!record || !findPet(call.me, record.pet_id)) throw call.refuse('记录不存在')
  // Source 3 is what `record_add` writes, so only entries made there can be updated or deleted.
  if (record.source !== 3) throw call.refuse('医院的记录不能修改')
  return record
}
function ownCare(call: Call) {
  const id = call.number('id')
  const record = id ? careRecords.find(row => row.id === id) : undefined
  if (!record || !findPet(call.me, record.pet_id)) throw call.refuse('记录不存在')
  return record
}

/**
 * What an update may change. The id, pet, type and source are left out, so an edit cannot move a
 * record to another pet or turn it into a hospital's.
 */
const vaccineFields = ['c_date', 'struct_name', 'product_name', 'category', 'category_name', 'number_of'] as const

export default subject({
  'GET /customer-api/pet/get-new-date': call => {
    const pet = ownPet(call)
    return CARE_TYPES.map(record_type => {
      const latest = latestCare(pet, record_type)
      // Neutering also counts as done when the pet's profile says so. Without a record the row
      // then has `show` 0 and blank details.
      const isDone = Boolean(latest) || (record_type === NEUTERING && Number(pet.petNeutering) === 1)
      return { record_type, show: isDone ? 0 : 1, ...(latest ?? none) }
    })
  },

  'POST /pethealthapi/tvhealth/record_list': call => {
    const { petId } = ownPet(call)
    const rows = vaccineRecords.filter(({ pet_id, type }) => pet_id === petId && type === call.text('type'))
    return call.answer(rows.sort(newestFirst('c_date')), { total: rows.length })
  },
  'POST /pethealthapi/tvhealth/record_add': call => {
    const { petId } = ownPet(call)
    const type = call.text('type')
    checkDate(call.text('c_date'), call)
    if (type !== VACCINATION && type !== DEWORMING) return call.refuse('记录类型不正确')
    const id = newId()
    // The sent body is spread first so that the id, pet, type and source set here override
    // whatever it contains.
    vaccineRecords.push({
      ...(call.body as unknown as (typeof vaccineRecords)[number]),
      id,
      pet_id: petId,
      type,
      source: 3,
    })
    return id
  },
  'POST /pethealthapi/tvhealth/record_update': call => {
    const record = ownVaccine(call)
    checkDate(call.text('c_date'), call)
    Object.assign(record, call.pick<typeof record>(...vaccineFields))
    return null
  },
  'POST /pethealthapi/tvhealth/record_delete': call => {
    const record = ownVaccine(call)
    remove(vaccineRecords, row => row === record)
    return null
  },

  'GET /customer-api/pet/get-record': call => {
    const { petId } = ownPet(call)
    const rows = careRecords.filter(
      ({ pet_id, record_type }) => pet_id === petId && record_type === call.number('record_type'),
    )
    return call.answer(rows.sort(newestFirst('operation_date')), { total: rows.length })
  },
  'POST /customer-api/pet/create-or-update-record': call => {
    const { petId } = ownPet(call)
    checkDate(call.text('operation_date'), call)
    // A non-zero id means an edit and must name a record of the user's own; without one a new
    // record is added.
    const record = call.number('id') ? ownCare(call) : undefined
    // Pet and care type are not among these facts, so an edited record keeps those it was created
    // with.
    const facts = {
      operation_date: call.text('operation_date'),
      shop_name: call.text('shop_name'),
      product_name: call.text('product_name'),
      record_photo: call.text('record_photo'),
    }
    if (record) Object.assign(record, facts)
    else careRecords.push({ id: newId(), pet_id: petId, record_type: call.number('record_type'), ...facts })
    return null
  },
  'POST /customer-api/pet/delete-record': call => {
    const record = ownCare(call)
    remove(careRecords, row => row === record)
    return null
  },
})
