/*
 * Books, lists and ends hospital visits and offers them for payment. A booking is made from a
 * hospital, one of its doctors and the caller's pet; it then lives in the shared `appointments`,
 * where `status` follows the visit and `pay_status` the money. Paying comes in through
 * `offerPayables`, and the time handler confirms, completes or expires bookings and finishes
 * refunds. Cancelling and a missed payment both go through `endAppointment`, so the prepaid visit
 * or the money is handled in one place.
 */
import { asTimePasses, type Call, now, pageOf, subject, table, time, timeText } from '../core'
import {
  type Appointment,
  appointments,
  appointmentsOf,
  book,
  doctorBookings,
  dutyOf,
  enterAppointment,
  projects,
} from '../data/appointments'
import { findDoctor } from '../data/doctors'
import { findHospital } from '../data/hospitals'
import { pets } from '../data/pets'
import { grantStoreCoupon } from '../data/storeCoupons'
import { LIN } from '../data/users'
import { giveBack, offerPayables } from '../payments'

/** Prepaid visits, by number. */
const meals = table('prepaidVisits', () => [
  { userId: LIN, number: 'TC20260018', name: '内科门诊三次卡', left: 3 },
  { userId: LIN, number: 'TC20260021', name: '全年健康管理套餐', left: 1 },
])
const mealsOf = (userId: string) => meals.filter(meal => meal.userId === userId && meal.left > 0)

/** The kinds of the app's own list. */
const families: Record<string, Appointment['doctor_type'] | undefined> = { gh: 1, xm: 2 }

/** Whether a visit begins within so many hours, or has begun. */
const isWithin = (hours: number, { r_date, start_time }: { r_date?: string; start_time?: string }) =>
  `${r_date} ${start_time}` <= timeText(time().add(hours, 'hour'))

/**
 * Looks only among the caller's bookings, so the id of someone else's gives the same refusal as an
 * unknown one. The refusal is thrown, which lets the handlers use the result without a check.
 */
function ownAppointment({ me, refuse }: Call, id: string) {
  const found = appointmentsOf(me).find(booking => String(booking.id) === id)
  if (!found) throw refuse('预约不存在')
  return found
}

/** A user's own bookings as the list of all writes them. */
const asRow = (booking: Appointment) => ({
  id: booking.id,
  hos_name: booking.hospital_name,
  type: booking.r_type,
  type_txt: booking.r_type_name,
  r_type: booking.doctor_type,
  r_status_txt: booking.status_name,
  physician_name: booking.doctor,
  pet_name: booking.pet_name,
  r_date: booking.r_date,
  start_time: booking.start_time,
  amount: booking.amount,
})

/** How long a hospital takes to confirm a visit that is paid. */
const CONFIRMATION = 24 * 3600_000
/** How long a refund takes. */
const TRANSFER = 3 * 24 * 3600_000

/** Ends a booking: its time is free, and what paid for it goes back. */
function endAppointment(booking: Appointment) {
  // Callers must make sure that the status is still below 3: a second run would give the prepaid
  // visit back twice.
  enterAppointment(booking, 4)
  // Searches all of `meals`, as `mealsOf` leaves out a card whose last visit was used for this
  // very booking.
  const meal = meals.find(({ number }) => number === booking.group_buy_code)
  if (meal) meal.left++
  // Unpaid becomes 5 and no money moves. A paid amount becomes 3 and waits three days in `until`
  // for the time handler; a booking with nothing to pay keeps its pay status.
  if (booking.pay_status === 1) booking.pay_status = 5
  else if (booking.amount) Object.assign(booking, { pay_status: 3, until: now() + TRANSFER })
}

asTimePasses(() => {
  for (const booking of appointments.filter(({ status, pay_status }) => status < 3 && pay_status === 2)) {
    // The end is checked first, so a clock that jumps past the whole visit completes it instead of
    // confirming it. The dates compare as text, which needs the same layout on both sides.
    if (`${booking.r_date} ${booking.end_time}` < timeText()) enterAppointment(booking, 3)
    else if (booking.made + CONFIRMATION < now()) enterAppointment(booking, 2)
  }
  // `until` is the payment deadline while `pay_status` is 1 and the refund date while it is 3. A
  // booking paid in time may still carry an old `until`, but meets neither condition.
  for (const booking of appointments.filter(({ until }) => until < now())) {
    if (booking.pay_status === 1 && booking.status < 3) endAppointment(booking)
    if (booking.pay_status !== 3) continue
    booking.pay_status = 4
    giveBack(String(booking.id))
  }
})

/**
 * Ended bookings are closed even if unpaid, and so are refunds under way (3) or done (4).
 */
function payableState({ pay_status, status }: Appointment) {
  if (pay_status === 1 && status < 3) return 'open'
  return pay_status === 2 ? 'paid' : 'closed'
}

offerPayables(number => {
  const booking = appointments.find(({ id }) => String(id) === number)
  // Payments count in hundredths, and rounding absorbs float error: 19.99 * 100 is
  // 1998.9999999999998 and becomes 1999.
  return (
    booking && {
      orderSn: number,
      userId: booking.userId,
      kind: 'appointment',
      title: `${booking.hospital_name} ${booking.r_type_name}`,
      amount: Math.round(booking.amount * 100),
      state: payableState(booking),
      paid: () => void (booking.pay_status = 2),
    }
  )
})

export default subject({
  'POST /scrm-organization-api/hospital/miniHospitalItem': ({ text, refuse }) => {
    const hospital = findHospital(text('hospitalCode'))
    if (!hospital) return refuse('医院不存在')
    // specialists need a day to prepare; an expert from elsewhere is booked by the hospital
    const itemList = projects.filter(({ type, id }) => type === 1 && id !== 36).map(({ id, name }) => ({ id, name }))
    return { noAppointment: hospital.type === 2 ? 1 : 0, itemList }
  },

  'POST /api/app/reservation/doctor-on-duty-info': ({ text, refuse }) => {
    const doctor = findDoctor(text('doctor_code'))
    return doctor ? dutyOf(doctor, text('r_date')) : refuse('医生不存在')
  },

  'POST /scrm-mini-api/ensureCards/queryCategoryList': ({ me }) =>
    Object.fromEntries(mealsOf(me.userId).map(({ number, name }) => [number, name])),

  'POST /api/app/reservation/create': ({ me, text, number, refuse }) => {
    const hospital = findHospital(text('hospital_code'))
    const doctor = findDoctor(text('doctor_code'))
    const pet = pets.find(({ petId, userId }) => petId === text('pet_id') && userId === me.userId)
    // Compared by identity; an unknown doctor gives undefined and is refused here too.
    if (!hospital || doctor?.hospital !== hospital) return refuse('该医生不在本院接诊')
    if (hospital.paused) return refuse('门店暂停营业，暂不能预约')
    if (!pet) return refuse('请选择自己的宠物')
    const meal = mealsOf(me.userId).find(meal => meal.number === text('group_dinner_order_no'))
    if (text('group_dinner_order_no') && !meal) return refuse('团餐已用完')
    // Must be read before `book`, after which the user has at least this booking. Cancelled ones
    // count as well.
    const isFirst = !appointments.some(({ userId }) => userId === me.userId)
    const wish = { hospital, doctor, pet, r_type: number('r_type'), remark: text('remark'), meal: meal?.number }
    const booked = book(me, { ...wish, date: text('r_date'), start: text('start_time'), end: text('end_time') })
    if (!booked) return refuse('该时段已被约走，请选择其他时间')
    // Taken off only now, so a refused time costs no prepaid visit.
    if (meal) meal.left--
    if (booked.amount || !isFirst) return { reservationId: booked.id }
    grantStoreCoupon(me, '预约红包')
    return { reservationId: booked.id, businessCoupon: { code: 200, datas: 20 } }
  },

  'POST /api/web/reservation/list': ({ me, text, number }) => {
    // An `r_type` other than gh or xm gives no family, and then nothing is filtered out.
    const family = families[text('r_type')]
    const own = appointmentsOf(me).filter(({ doctor_type }) => !family || doctor_type === family)
    const { rows } = pageOf(own, { index: number('page_no', 1), size: number('page_size', 10) })
    return { list: rows }
  },

  /** What doctors booked for their patients (`source` 1), or everything that is still to come. */
  'GET /api/web/reservation/zl-list': ({ me, number, text }) => {
    const own = appointmentsOf(me)
      .filter(booking => booking.status < 3 && !isWithin(0, booking))
      .map(booking => ({ ...asRow(booking), userId: me.userId, hospital_code: booking.hospital_code }))
    const all = number('source') === 1 ? doctorBookings : [...doctorBookings.filter(row => !isWithin(0, row)), ...own]
    // `doctorBookings` isn't limited to the caller before this, so the `userId` test is needed
    // here. A zero type or an empty hospital leaves that condition out.
    const list = all.filter(
      ({ userId, r_type, hospital_code }) =>
        userId === me.userId &&
        (!number('r_type') || Number(r_type) === number('r_type')) &&
        (!text('hospital_code') || hospital_code === text('hospital_code')),
    )
    const startOf = ({ r_date, start_time }: (typeof list)[number]) => `${r_date} ${start_time}`
    return { list: list.sort((a, b) => startOf(a).localeCompare(startOf(b))) }
  },
  'GET /api/web/reservation/detail': call => ownAppointment(call, call.text('rid')),

  'POST /api/app/reservation/cancel': call => {
    const booking = ownAppointment(call, call.text('id'))
    if (booking.status > 2) return call.refuse('该预约已不能取消')
    // A booking still unpaid can be dropped at any hour; otherwise a visit at 14:00 can be
    // cancelled until shortly before 11:00.
    if (booking.pay_status !== 1 && isWithin(3, booking)) return call.refuse('如需取消，请致电门店')
    endAppointment(booking)
    return null
  },

  'mall distribute/get_hospital_code': ({ text, refuse }) =>
    text('account_id') === '88' ? { hospital_code: 'BJ002' } : refuse('账号不存在'),
})
