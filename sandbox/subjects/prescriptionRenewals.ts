/*
 * Handles requests to renew a prescription and finds a store that can deliver the medicines. A
 * request is stored as waiting with the time its review ends. No timer runs: renewalsOf grants
 * what is over whenever the requests are read, so the handlers reach them through it and not
 * through the table. Matching a store is independent of that and works from position, products and
 * stock.
 */
import type { PrescriptionApplyRecord } from '@/utils/services/consultations'
import { newId, now, subject, table, time, timeText } from '../core'
import { findSku } from '../data/goods'
import { homeDoctorSigns, spendService } from '../data/homeDoctor'
import { findPet, pets } from '../data/pets'
import { findPrescription, prescriptions, prescriptionsOf, renew } from '../data/prescriptions'
import { findShop, shopsAround, shopStock } from '../data/shops'
import { LIN, type User } from '../data/users'

/* Renewals of prescriptions, and the stores that deliver the medicines. */

interface Renewal extends PrescriptionApplyRecord {
  userId: string
  apply_status: number
  /** code of the first prescription */
  original: string
  /** when the doctor's review ends, in ms */
  until: number
}
/** The home doctor of a pet renews its prescriptions too. */
const [RENEWAL, IN_PROGRESS] = [8, 3]
const [WAITING, EXPIRED, REFUSED, GRANTED] = [1, 2, 3, 4]
/** How long the review takes. */
const REVIEW = 20_000

const renewals = table<Renewal>('prescriptionRenewals', () => {
  const seed = (
    number: number,
    days: number,
    original: string,
    apply_status: number,
    more: Partial<Renewal> = {},
  ): Renewal => {
    // The code must name an existing prescription whose pet exists too, as neither lookup is
    // checked.
    const first = prescriptions.find(({ prescription_code }) => prescription_code === original)!
    const pet = pets.find(({ petId }) => petId === first.pet_id)!
    // A seeded request that is waiting stays so for a day, far longer than the REVIEW of new ones.
    // `more` comes last and can replace any field.
    return {
      userId: LIN,
      apply_code: `XF${number}`,
      apply_status,
      original,
      until: now() + 24 * 3600_000,
      pet_name: pet.petName,
      pet: `${pet.petName}，${pet.petKindofStr}，${pet.petVarietyStr}`,
      prescription_diagnoses: first.prescription_diagnoses,
      prescription_medicines: first.prescription_medicines,
      apply_reason: '病情稳定，药已用完',
      audit_fail_reason: '',
      created_at: timeText(time().subtract(days, 'day')),
      prescription_code: '',
      ...more,
    }
  }
  // Listed from oldest to newest, the order that pushing new requests continues and renewalsOf
  // reverses.
  return [
    seed(7001, 62, 'CF300000000112', EXPIRED),
    seed(7002, 40, 'CF300000000111', REFUSED, { audit_fail_reason: '距上次就诊已超过三个月，请先到店复查' }),
    seed(7003, 8, 'CF300000000104', GRANTED, { prescription_code: 'CF300000000104' }),
    seed(7004, 0, 'CF300000000106', WAITING, { apply_reason: '' }),
  ]
})

/** The user's requests, the latest first. A request is granted when its review ends. */
function renewalsOf(user: User) {
  // A new array, so the reverse below leaves the table's order alone. The rows are shared with the
  // table, which is how a grant lasts.
  const own = renewals.filter(({ userId }) => userId === user.userId)
  for (const renewal of own) {
    // Only waiting requests whose time is up go on. As the status changes with the grant, renew is
    // called once per request.
    if (renewal.apply_status !== WAITING || renewal.until > now()) continue
    renewal.apply_status = GRANTED
    renewal.prescription_code = renew(renewal.original)
  }
  return own.reverse()
}

export default subject({
  'GET /user-api/prescription/history/list': ({ me, text, answer, page }) => {
    const own = prescriptionsOf(me).filter(
      ({ pet_id, prescription_status }) => pet_id === text('pet_id') && prescription_status !== 2,
    )
    const { rows, total } = page(own)
    return answer(rows, { page_count: total })
  },

  'POST /user-api/prescription/renew/apply': ({ me, text, number, refuse }) => {
    const pet = findPet(me, text('pet_id'))
    const first = findPrescription(me, text('original_prescription_code'))
    // Covers an unknown prescription as well, whose pet id is then undefined.
    if (!pet || first?.pet_id !== pet.petId) return refuse('请选择该宠物的历史处方')
    if (number('protocol_state') !== 1) return refuse('请先阅读知情同意书')
    // Reading through renewalsOf first grants a review that has just ended, so it no longer blocks
    // a new request for the same prescription.
    const isAsked = renewalsOf(me).some(
      ({ original, apply_status }) => original === first.prescription_code && apply_status === WAITING,
    )
    if (isAsked) return refuse('该处方的续方申请正在审核中')
    const apply_code = `XF${newId()}`
    // Review ends 20 seconds from now. The pet's text skips blank parts, so no stray separators
    // appear.
    renewals.push({
      userId: me.userId,
      apply_code,
      apply_status: WAITING,
      original: first.prescription_code,
      until: now() + REVIEW,
      pet_name: pet.petName,
      pet: [pet.petName, text('pet_kindof'), text('pet_variety'), text('pet_age')].filter(Boolean).join('，'),
      prescription_diagnoses: first.prescription_diagnoses,
      prescription_medicines: first.prescription_medicines,
      apply_reason: text('apply_reason'),
      audit_fail_reason: '',
      created_at: timeText(),
      prescription_code: '',
    })
    // A pet with a home doctor contract in progress has the renewal charged to its services, under
    // the new request's code; without one the request stands all the same.
    const signed = homeDoctorSigns.find(
      ({ pet_id, sign_status }) => pet_id === pet.petId && sign_status === IN_PROGRESS,
    )
    if (signed) spendService(signed, RENEWAL, apply_code)
    return { apply_code }
  },
  'GET /user-api/prescription/renew_apply/list': ({ me, answer, page }) => {
    const { rows, total } = page(renewalsOf(me), 5)
    return answer(rows, { page_count: total })
  },
  'GET /user-api/prescription/renew_apply/detail': ({ me, text, refuse }) =>
    renewalsOf(me).find(({ apply_code }) => apply_code === text('apply_code')) ?? refuse('没有找到续方申请'),

  /** The nearest store that has all medicines, that of the prescription first. */
  'POST /user-api/delivery/match': ({ body, number, text }) => {
    const products = (body.products ?? []) as { sku_id: unknown; sale_num: number }[]
    const around = shopsAround({ lat: number('lat'), lng: number('lng') }).map(({ shop }) => shop)
    // Found by identity among the stores around, so the prescription's store gets no preference if
    // it is not one of them.
    const own = around.find(shop => shop === findShop(text('finance_code')))
    // An unknown sku rules a store out, and missing stock counts as 0. With 3 wanted and 2 left
    // the store fails; an empty product list passes everywhere.
    const hasAll = (shop: (typeof around)[number]) =>
      products.every(({ sku_id, sale_num }) => {
        const sku = findSku(sku_id)
        return sku && (shopStock(shop, sku)?.left ?? 0) >= sale_num
      })
    // The prescription's store may appear twice, which does no harm as the first match wins.
    // Stopped stores are skipped, even that one.
    const found = [...(own ? [own] : []), ...around].find(shop => !shop.stopped && hasAll(shop))
    return found ? { financial_code: found.code } : null
  },
})
