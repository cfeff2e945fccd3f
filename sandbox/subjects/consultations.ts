/*
 * Plays the part of the mini program in which consultations take place, and tells the app how they
 * stand. Each `offerActions` call turns a page and its query into labelled buttons; pressing one
 * orders a consultation or moves an existing one from payment through the doctor's answer to its
 * end. `consult` prefers an order that is already open, so new ones are offered just when none
 * fits. The handlers at the end report the latest order to the app and let tests create
 * consultations or take the doctors off duty.
 */
import { newId, subject, table } from '../core'
import {
  type Consultation,
  consultation,
  consultations,
  consultationsOf,
  doctorOnDuty,
  findConsultation,
  freeCountOf,
  moveConsultation,
  orderConsultation,
} from '../data/consultations'
import { READY, returnVisitsOf } from '../data/consultAppointments'
import { findDoctor } from '../data/doctors'
import { homeDoctorSigns, spendService, usableService } from '../data/homeDoctor'
import { pets } from '../data/pets'
import { prescribeIn, prescriptions } from '../data/prescriptions'
import { type User, users } from '../data/users'
import { offerActions } from '../otherApps'

/** What a caller is told while no doctor answers; empty at other times. */
const offDuty = table<{ message: string }>('offDuty')

/**
 * Starting points for consultations made by tests. The unpaid one clears the chat group, since no
 * chat exists before payment.
 */
const states = {
  unpaid: { order_state: 10, consult_state: 2, easemob_group_id: '' },
  running: { order_state: 20, consult_state: 4 },
  ended: { order_state: 30, consult_state: 5 },
}

/* ---- what happens in the mini program ---- */

const QUICK_PRICE = 2900
/** Services of a home-doctor package that pay for a consultation. */
const [FREE_SERVICE, QUICK_SERVICE] = [5, 6]
/**
 * Open means unpaid or under way; ended, cancelled and refunded orders do not count.
 */
const isOpen = ({ order_state }: Consultation) => order_state === 10 || order_state === 20

/** How an order goes on. */
function actions(order?: Consultation): Record<string, () => unknown> | undefined {
  // Without an order both states are undefined, so the checks below end in no buttons at all.
  const { order_state, consult_state } = order ?? {}
  if (order_state === 10) return { 支付: () => moveConsultation(order!, 'pay') }
  if (order_state !== 20) return undefined
  if (consult_state === 2) return { 医生接诊: () => moveConsultation(order!, 'answer') }
  // A prescription needs a known pet and can be written once per order. Ending the consultation
  // stays possible either way.
  const pet = pets.find(({ petId }) => petId === order!.pet_id)
  const isPrescribed = prescriptions.some(({ order_sn }) => order_sn === order!.order_sn)
  return {
    ...(pet &&
      !isPrescribed && { 医生开处方: () => prescribeIn(order!, { pet, medicines: [{ sku_id: 231401, num: 1 }] }) }),
    结束问诊: () => moveConsultation(order!, 'end'),
  }
}

/** Begins a consultation, or goes on with the one that the user has open already. */
function consult(
  user: User,
  wish: Partial<Consultation>,
  ways: Record<string, Partial<Consultation>>,
  onOrdered: (order: Consultation) => unknown = order => order,
) {
  // Takes the last open order of the same type. The doctor has to match just when the wish names
  // one, so a wish without a doctor continues with any doctor's order.
  const open = consultationsOf(user).findLast(
    order =>
      isOpen(order) &&
      order.consult_type === wish.consult_type &&
      (!wish.doctor_code || order.doctor_code === wish.doctor_code),
  )
  if (open) return actions(open)
  // Nothing is ordered until a button is pressed; each entry holds a function. Fields of the
  // chosen way replace those of the wish with the same name.
  return Object.fromEntries(
    Object.entries(ways).map(([text, way]) => [
      text,
      () => onOrdered(orderConsultation(user.userId, { ...wish, ...way })),
    ]),
  )
}

offerActions('app/inquiriesOrder/submit', ({ query, user }) => {
  const doctor = findDoctor(query.doctor_code)
  const consult_type = Number(query.type)
  // The owner is compared too, so a package of another user counts as not found. Query values are
  // text, hence the conversion of `sign_id`.
  const signed = homeDoctorSigns.find(
    ({ sign_id, userId }) => String(sign_id) === query.signId && userId === user.userId,
  )
  const service = consult_type === 2 ? QUICK_SERVICE : FREE_SERVICE
  // With a `signId` the package has to exist and still have the service. Without one, type 1 needs
  // a free consultation left, while other types go on and are priced below.
  if (query.signId ? !signed || !usableService(signed, service) : consult_type === 1 && !freeCountOf(user))
    return undefined
  // Type 2 has a fixed price of 2900. Others take the price from the page, and a missing or
  // unreadable one becomes 0.
  const price = consult_type === 2 ? QUICK_PRICE : Number(query.image_price) || 0
  const consult_model = Number(query.consult_model) || 1
  const appointment_id = Number(query.appointment_id) || undefined
  // A package covers the whole amount. `doctor_code` is left out when no doctor was chosen, which
  // matters to the search in `consult`.
  const wish = {
    consult_type,
    consult_model,
    amount: signed ? 0 : price,
    pet_id: query.defaultPetId,
    appointment_id,
    sign_id: signed?.sign_id,
    ...(doctor && { doctor_code: doctor.online }),
  }
  // The service is spent after ordering, because it is booked under the new order number. Opening
  // the page alone uses up nothing.
  return consult(user, wish, { 提交问诊: {} }, ({ order_sn }) => signed && spendService(signed, service, order_sn))
})
offerActions('app/hospital/doctorDetail', ({ query, user }) => {
  const doctor = findDoctor(query.doctor_code)
  if (!doctor) return undefined
  const [text, phone, video] = doctor.prices
  // A return visit costs half the text price, rounded: 4500 gives 2250 and 4501 gives 2251. It is
  // offered for an appointment of this user that is `READY`; an unknown one fails the same
  // comparison.
  if (query.pageType === 'returnVisit') {
    const visit = returnVisitsOf(user).find(({ appointment_id }) => String(appointment_id) === query.appointment_id)
    if (visit?.is_execute !== READY) return undefined
    const { appointment_id, pet_name } = visit
    // The visit carries the pet's name but no id, so the id is looked up among the user's own pets
    // and stays undefined if no name matches.
    const pet_id = pets.find(({ userId, petName }) => userId === user.userId && petName === pet_name)?.petId
    const wish = { consult_type: 4, doctor_code: doctor.online, appointment_id, pet_id }
    return consult(user, wish, { 开始复诊: { amount: Math.round(text / 2) } })
  }
  // Three ways of consulting at three prices; video is added for doctors above level 2.
  const wish = { consult_type: 3, doctor_code: doctor.online }
  return consult(user, wish, {
    图文问诊: { consult_model: 1, amount: text },
    电话问诊: { consult_model: 3, amount: phone },
    ...(doctor.level > 2 && { 视频问诊: { consult_model: 2, amount: video } }),
  })
})
for (const page of ['app/chat/chat', 'app/inquiriesOrder/wait', 'app/inquiriesOrder/orderDetail'])
  offerActions(page, ({ query, user }) => {
    // Pages name the order by its number or by its chat group. The group is used just when
    // `order_sn` is absent from the query.
    const order = findConsultation(query.order_sn ?? query.groupId)
    return order?.userId === user.userId ? actions(order) : undefined
  })
// These pages carry no order in their query, so the buttons belong to the user's last open one.
for (const page of ['app/inquiriesOrder/orderList', 'pages/inquiring/index'])
  offerActions(page, ({ user }) => actions(consultationsOf(user).findLast(isOpen)))

export default subject({
  'GET /user-api/doctor/distribute': ({ me, refuse }) =>
    me && offDuty[0] ? refuse(offDuty[0].message, 4012) : { doctor_code: doctorOnDuty.online },

  /** `state` 1: a new one can begin; 2: one is to be paid; 3: one is under way. */
  'POST /user-api/order/get-latest-order': ({ me, text, number }) => {
    // A filter that is 0 or empty accepts each order.
    const isAsked = (order: Consultation) =>
      (!number('consult_type') || order.consult_type === number('consult_type')) &&
      (!text('doctor_code') || order.doctor_code === text('doctor_code'))
    const latest = consultationsOf(me).findLast(isAsked)
    // 10 becomes 2 and 20 becomes 3. Everything else becomes 1, including no order at all, which
    // is looked up as 0. After the return for 1, `latest` is therefore sure to exist.
    const state = { 10: 2, 20: 3 }[latest?.order_state ?? 0] ?? 1
    if (state === 1) return { state, order_sn: '', easemob_group_id: '' }
    return { state, order_sn: latest!.order_sn, easemob_group_id: latest!.easemob_group_id }
  },

  'GET /user-api/consult/free-count/get': ({ me }) => ({ free_count: freeCountOf(me) }),
  'GET /user-api/consult/check-free': () => ({ is_free: 0 }),

  /* ---- for tests ---- */

  /** What happens in the mini program: `mobile` begins a free consultation, `state` says how far it comes. */
  'POST /sandbox/consult': ({ text }) => {
    // The mobile has to belong to a user of the sandbox, because the result is used without a
    // check.
    const user = users.find(({ userMobile }) => userMobile === text('mobile', '13800000001'))!
    const order = consultation(user.userId, `3${newId()}`, states[text('state', 'running') as keyof typeof states])
    consultations.push(order)
    return order
  },
  /** No doctor answers any more; `phone` is where to call instead. */
  'POST /sandbox/doctors-off-duty': ({ text }) => {
    // Replaces the first entry or adds it if there is none, so repeated calls leave a single
    // message for `distribute` to read.
    offDuty.splice(0, 1, { message: `医生们都在忙，您可以先打电话咨询_${text('phone', '01000000000')}` })
    return null
  },
})
