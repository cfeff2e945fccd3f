/*
 * Writes prescriptions for pets and keeps track of whether their medicines can still be bought.
 * prescription() builds a record from a request, the consultation's doctor and the user's default
 * address; prescribe, prescribeIn and renew store such records. The order_sn of the consultation
 * ties a prescription to its consultation and to the local order that uses it. Statuses are
 * brought up to date when somebody reads: findPrescription and prescribedIn go through
 * prescriptionsOf, which first marks what was bought or has expired.
 */
import type { Diagnosis, PrescriptionRecord } from '../../src/utils/services/consultations'
import { newId, now, table, time, timeText } from '../core/state'
import { addresses } from './addresses'
import { type Consultation, consultation, consultations, doctorOnDuty, steps } from './consultations'
import { findDoctor } from './doctors'
import { findSku, specText } from './goods'
import { localOrders } from './localOrders'
import { ageText, KELE, NUOMI, type Pet, pets } from './pets'
import { LIN, type User, users } from './users'

export interface Prescription extends PrescriptionRecord {
  userId: string
  /**
   * Number of the consultation, not of the order for the medicines, which is tavro_order_sn.
   */
  order_sn: string
  /** when the doctor has written it, in ms */
  ready: number
}

interface PrescriptionRequest {
  pet: Pet
  medicines: { sku_id: unknown; num: number }[]
  diagnoses?: Diagnosis[]
  /** kg */
  weight?: number
}

/** Where the medicines go to, unless the user chooses another place. */
function homeOf(userId: string) {
  // Without a default address the prescription is still written, just with no place filled in.
  const home = addresses.find(address => address.userId === userId && address.is_default === '1')
  return {
    tavro_shipping_address: home ? home.area_info + home.address_desc + home.map_address + home.house_info : '',
    tavro_shipping_address_id: home?.address_id ?? '',
    tavro_lon_lat: home ? `${home.area_txlng},${home.area_txlat}` : '',
    receiver_name: home?.true_name ?? '',
    phone_number: home?.mob_phone ?? '',
  }
}

/** A name as if written by hand. */
const signatureOf = (name: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 150 56"><text x="75" y="40" font-family="cursive" font-size="36" font-style="italic" text-anchor="middle" fill="#223">${name}</text></svg>`,
  )}`

const diagnosis = (diagnose_content: string): Diagnosis => ({ diagnose_content, is_sure: 0, position: 0 })

/**
 * Also the base that syrups and granules below spread and change in part, so a new value here
 * reaches them too.
 */
const tablets = { mode: '口服', freq: '每日两次', dosage: 1, unit: '片', days: 5, remark: '饭后喂服', pack: '盒' }
/** How medicines are taken whose names say that they are no tablets. */
const usages: [name: RegExp, usage: typeof tablets][] = [
  [
    /香波/,
    { mode: '药浴', freq: '每周两次', dosage: 20, unit: 'ml', days: 14, remark: '停留十分钟再冲净', pack: '瓶' },
  ],
  [
    /喷剂/,
    { mode: '外用', freq: '每日两次', dosage: 2, unit: '喷', days: 7, remark: '避开眼睛，防止舔舐', pack: '瓶' },
  ],
  [/糖浆/, { ...tablets, dosage: 5, unit: 'ml', pack: '瓶' }],
  [/颗粒|散$/, { ...tablets, unit: '袋', remark: '拌入食物喂服' }],
]
/**
 * The first matching pattern wins, so the order of `usages` matters for a name that fits two of
 * them. A name that fits none is treated as tablets.
 */
const usageOf = (medicine: string) => usages.find(([name]) => name.test(medicine))?.[1] ?? tablets

/**
 * Builds the record without storing it. It starts as ready and open to buy; callers spread their
 * own values over it where that doesn't fit.
 */
function prescription(userId: string, order_sn: string, request: PrescriptionRequest): Prescription {
  // The defaults apply only to fields left undefined, so a weight of 0 would be kept.
  const { pet, medicines, weight = pet.petWeight, diagnoses = [diagnosis('急性肠胃炎')] } = request
  const order = consultations.find(consultation => consultation.order_sn === order_sn)
  // The doctor comes from the stored consultation, so that has to be in the table before this
  // runs. Otherwise the doctor on duty signs.
  const doctor = findDoctor(order?.doctor_code) ?? doctorOnDuty
  return {
    userId,
    order_sn,
    ready: now(),
    prescription_code: `CF${order_sn}`,
    prescription_status: 3,
    prescription_type: 1,
    checked_at: timeText(),
    created_at: timeText(),
    finance_code: doctor.hospital.shop,
    pet_id: pet.petId,
    pet_name: pet.petName,
    pet_avatar: pet.petAvatar,
    pet_kindof: pet.petKindofStr,
    pet_variety: pet.petVarietyStr,
    pet_sex: pet.petSex,
    pet_age: ageText(pet.petBirthday),
    pet_weight: weight,
    member_name: users.find(user => user.userId === userId)?.userName ?? '',
    prescription_diagnoses: diagnoses,
    prescription_medicines: medicines.flatMap(({ sku_id, num }) => {
      const sku = findSku(sku_id)
      // An unknown SKU is left out rather than failing, so a prescription can list fewer medicines
      // than were asked for.
      if (!sku) return []
      const { mode, freq, dosage, unit, days, remark, pack } = usageOf(sku.spu.name)
      return {
        sku_id: sku.id,
        medicine_name: `${sku.spu.brand} ${sku.spu.name}`,
        medicine_spec: specText(sku),
        dosing_mode: mode,
        dosing_freq: freq,
        dosage,
        dosing_unit: unit,
        dosing_days: days,
        remark,
        sale_num: num,
        sell_unit: pack,
        drug_total: 10 * num,
      }
    }),
    doctor_name: doctor.name,
    doctor_sign: signatureOf(doctor.name),
    veterinary_num: 'SX0000260001',
    tavro_order_sn: '',
    order_url_to: 0,
    ...homeOf(userId),
  }
}

export const prescriptions = table<Prescription>('prescriptions', () => {
  const seed = (number: string, daysAgo: number, pet: string, sku: number, of: string, more: Partial<Prescription>) => {
    // Backdates only the two shown times; `ready` stays the moment of seeding, from which the 72
    // hours of an open prescription count.
    const at = timeText(time().subtract(daysAgo, 'day'))
    const request = {
      pet: pets.find(({ petId }) => petId === pet)!,
      medicines: [{ sku_id: sku, num: 1 }],
      diagnoses: [diagnosis(of)],
    }
    return { ...prescription(LIN, `3000000001${number}`, request), checked_at: at, created_at: at, ...more }
  }
  // Listed from oldest to newest, because prescriptionsOf reverses the stored order. Status 4 is
  // expired, 5 withdrawn and 6 bought, as named further down.
  return [
    seed('12', 80, KELE, 231501, '气管炎', { prescription_status: 4 }),
    seed('11', 71, NUOMI, 231101, '急性肠胃炎', { prescription_status: 5 }),
    seed('06', 30, KELE, 231501, '气管炎', { prescription_status: 6, tavro_order_sn: '9910006', order_url_to: 1 }),
    seed('04', 8, NUOMI, 230701, '真菌性皮肤病', { prescription_status: 6, prescription_type: 3 }),
    seed('03', 0, KELE, 231401, '急性肠胃炎', { prescription_status: 2, checked_at: '' }),
    seed('01', 0, NUOMI, 230801, '真菌性皮肤病', {}),
  ]
})

/** How long the doctor takes to write a prescription. */
const WRITING = 20_000

/**
 * Asks a doctor for a prescription, which can be read some seconds later. Returns the number of the consultation that it
 * belongs to.
 */
export function prescribe(user: User, request: PrescriptionRequest): string {
  const order = consultation(user.userId, `3${newId()}`, { ...steps.end, pet_id: request.pet.petId })
  // Stored before the prescription is built, which looks the consultation up to find its doctor.
  consultations.push(order)
  // With `ready` 20 seconds ahead, prescriptionsOf leaves the record out until then, and so do the
  // lookups built on it. The time to buy starts at `ready` too.
  prescriptions.push({ ...prescription(user.userId, order.order_sn, request), ready: now() + WRITING })
  return order.order_sn
}

/** Adds a prescription to a running consultation, unless it has one. */
export function prescribeIn(order: Consultation, request: PrescriptionRequest) {
  // A prescription counts whatever its status, so an expired or withdrawn one also prevents a
  // second. Unlike in prescribe, the new one can be read at once.
  if (!prescriptions.some(({ order_sn }) => order_sn === order.order_sn))
    prescriptions.push(prescription(order.userId, order.order_sn, request))
}

/** Renews an earlier prescription; returns the new code. */
export function renew(code: string) {
  // The code must belong to a stored prescription, since everything not replaced below is copied
  // from it.
  const first = prescriptions.find(({ prescription_code }) => prescription_code === code)!
  const order_sn = `3${newId()}`
  const prescription_code = `CF${order_sn}`
  // Adds a new record and leaves the earlier one as it was. Pet age, weight, doctor and address
  // are carried over, not worked out again, while the status and the 72 hours start afresh.
  prescriptions.push({
    ...first,
    order_sn,
    prescription_code,
    prescription_status: TO_BUY,
    prescription_type: 2,
    checked_at: timeText(),
    created_at: timeText(),
    tavro_order_sn: '',
    order_url_to: 0,
    ready: now(),
  })
  return prescription_code
}

const [TO_BUY, EXPIRED, WITHDRAWN, BOUGHT] = [3, 4, 5, 6]
const [UNPAID, CANCELLED] = [10, 11]
const LOCAL_DELIVERY = 1
/** How long the medicines can be bought. */
const VALID = 72 * 3600_000

/** What the doctors have written so far, the newest first. */
export function prescriptionsOf(user: User) {
  // Goes through the prescriptions of all users and changes the stored records; the filter by user
  // comes only at the end.
  for (const written of prescriptions) {
    // The other statuses are final here: a prescription once bought, expired or withdrawn isn't
    // looked at again.
    if (written.prescription_status !== TO_BUY) continue
    // An unpaid or cancelled order doesn't use up the prescription, so the user can still buy with
    // it.
    const order = localOrders.find(
      ({ orderListInfo: { consult_order_sn, state } }) =>
        consult_order_sn === written.order_sn && state !== UNPAID && state !== CANCELLED,
    )
    // Checked before the expiry, so medicines ordered in time count as bought even if nobody reads
    // the prescription until after the 72 hours.
    if (order) {
      const { orderNo: tavro_order_sn } = order.orderListInfo
      Object.assign(written, { prescription_status: BOUGHT, tavro_order_sn, order_url_to: LOCAL_DELIVERY })
    } else if (written.ready + VALID < now()) written.prescription_status = EXPIRED
  }
  // filter makes a new list, so reverse doesn't disturb the stored order. The records in it are
  // still the stored ones.
  return prescriptions.filter(({ userId, ready }) => userId === user.userId && ready <= now()).reverse()
}

/** Withdraws the prescription of a consultation that is refunded, unless it was used. */
export function withdrawPrescription(order_sn: string) {
  const written = prescriptions.find(prescription => prescription.order_sn === order_sn)
  // Expired and bought prescriptions keep their status, and a consultation without a prescription
  // is simply passed over.
  if (written?.prescription_status === TO_BUY) written.prescription_status = WITHDRAWN
}

/** By its code or the number of its consultation. */
export const findPrescription = (user: User, number: unknown) =>
  prescriptionsOf(user).find(({ prescription_code, order_sn }) =>
    [prescription_code, order_sn].includes(String(number)),
  )

/** The consultation whose prescription, or only the `wanted` one, allows to buy all these drugs now; empty without one. */
export function prescribedIn(user: User, drugs: { sku_id: unknown; num: number }[], wanted?: unknown) {
  // Each drug needs a line with the same SKU and at least its number of pieces: a line for 2
  // allows 1 or 2, but not 3. The ids are compared as numbers, as they may arrive as text.
  const allows = ({ order_sn, prescription_status, tavro_order_sn, prescription_medicines }: Prescription) =>
    (wanted === undefined || order_sn === wanted) &&
    prescription_status === TO_BUY &&
    !tavro_order_sn &&
    drugs.every(({ sku_id, num }) =>
      prescription_medicines?.some(drug => Number(drug.sku_id) === Number(sku_id) && drug.sale_num >= num),
    )
  // `every` is true for an empty list, so without this guard a call with neither drugs nor
  // `wanted` would match any open prescription. With `wanted` alone it tells whether that one can
  // still be used. If several fit, the newest wins.
  return ((drugs.length || wanted) && prescriptionsOf(user).find(allows)?.order_sn) || ''
}
