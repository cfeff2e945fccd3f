import type { Booking } from '@/domain/hospital/bookings'
import type { ReservationRow } from '@/utils/services/hospitals'
import { newId, now, table, time, timeText } from '../core/state'
import { bookedBy } from './consultAppointments'
import { type Doctor, doctors } from './doctors'
import { findHospital, type Hospital } from './hospitals'
import { KELE, NUOMI, type Pet } from './pets'
import { hash } from './places'
import { LIN, type User } from './users'

/** A booking at a hospital. */
export interface Appointment extends Booking {
  id: number
  userId: string
  /** 1 to be confirmed, 2 confirmed, 3 done, 4 cancelled, 5 missed */
  status: 1 | 2 | 3 | 4 | 5
  status_name: string
  /** 1 unpaid, 2 paid, 3 refund under way, 4 refunded, 5 not paid in time */
  pay_status: 1 | 2 | 3 | 4 | 5
  /** see `projects` */
  r_type: number
  r_type_name: string
  /** 1 a veterinarian, 2 a groomer */
  doctor_type: 1 | 2
  /** YYYY-MM-DD */
  r_date: string
  /** HH:mm:ss */
  start_time: string
  end_time: string
  hospital_code: string
  hospital_name: string
  hospital_phone: string
  pet_id: string
  pet_name: string
  doctor: string
  doctor_code: string
  remark: string
  /** yuan */
  amount: number
  group_buy_code: string
  /** an expert who joins from elsewhere, and what that costs at the hospital */
  expert_name: string
  remote_price: number
  /** when it has to be paid, or the refund is there, in ms */
  until: number
  /** when it was made, in ms */
  made: number
}

/** What can be booked, and how many half hours it takes. */
export const projects = [
  { id: 12, name: '门诊', type: 1, units: 1 },
  { id: 13, name: '疫苗驱虫', type: 1, units: 1 },
  { id: 14, name: '体检', type: 1, units: 1 },
  { id: 31, name: '绝育', type: 1, units: 2 },
  { id: 15, name: '洗浴', type: 2, units: 2 },
  { id: 17, name: 'SPA', type: 2, units: 2 },
  { id: 21, name: '美容', type: 2, units: 4 },
  { id: 25, name: '贴心服务', type: 2, units: 1 },
  { id: 36, name: '专家远程会诊', type: 1, units: 1 },
] as const
const projectOf = (id: number) => projects.find(project => project.id === id) ?? projects[0]

/** How long a booking waits for its payment. */
const PAYMENT_TIME = 15 * 60_000
const stateNames = { 1: '待确认', 2: '已确认', 3: '已完成', 4: '已取消', 5: '已过号' }

/** Sets the state of a booking. */
export const enterAppointment = (appointment: Appointment, status: Appointment['status']) =>
  Object.assign(appointment, { status, status_name: stateNames[status] })

const seconds = (clock: string) => `${clock.padStart(5, '0')}:00`.slice(0, 8)

/** A day as services and pages write it: with dashes or slashes, and perhaps with a time. */
const dayOf = (date: string) => date.replaceAll('/', '-').slice(0, 10)

interface BookingRequest {
  hospital: Hospital
  doctor?: Doctor
  pet: Pick<Pet, 'petId' | 'petName'>
  r_type: number
  date: string
  /** HH:mm */
  start: string
  end: string
  remark?: string
  /** number of a prepaid meal, which pays for the visit */
  meal?: string
}

function appointment(userId: string, request: BookingRequest, id: number): Appointment {
  const { hospital, doctor, pet, meal = '' } = request
  const { name, type } = projectOf(request.r_type)
  const amount = meal || !doctor ? 0 : doctor.fee / 100
  return {
    id,
    userId,
    status: 1,
    status_name: stateNames[1],
    pay_status: amount ? 1 : 2,
    r_type: request.r_type,
    r_type_name: name,
    doctor_type: type,
    r_date: dayOf(request.date),
    start_time: seconds(request.start),
    end_time: seconds(request.end),
    hospital_code: hospital.code,
    hospital_name: hospital.name,
    hospital_phone: hospital.phones[0]!,
    pet_id: pet.petId,
    pet_name: pet.petName,
    doctor: doctor?.name ?? '',
    doctor_code: doctor?.code ?? '',
    remark: request.remark ?? '',
    amount,
    group_buy_code: meal,
    expert_name: '',
    remote_price: 0,
    until: now() + PAYMENT_TIME,
    made: now(),
  }
}

const [nuomi, kele] = [
  { petId: NUOMI, petName: '糯米' },
  { petId: KELE, petName: '可乐' },
]

export const appointments = table<Appointment>('appointments', () => {
  const earlier = now() - 20 * 3600_000
  const seed = (
    id: number,
    days: number,
    [r_type, index, pet, start, end]: [type: number, doctor: number, pet: typeof nuomi, start: string, end: string],
    status: Appointment['status'],
    more: Partial<Appointment>,
  ) => {
    const doctor = doctors[index]!
    const date = time().add(days, 'day').format('YYYY-MM-DD')
    const made = appointment(LIN, { hospital: doctor.hospital, doctor, pet, r_type, date, start, end }, id)
    return { ...made, made: earlier, status, status_name: stateNames[status], ...more }
  }
  const groomer = doctors.findIndex(doctor => doctor.groomer)
  return [
    // long enough to be looked at
    seed(6101, 2, [12, 0, nuomi, '10:00', '10:30'], 1, { pay_status: 1, until: now() + 24 * 3600_000 }),
    seed(6102, 3, [12, 5, nuomi, '14:30', '15:00'], 2, { pay_status: 2 }),
    seed(6103, 1, [15, groomer, kele, '11:00', '12:00'], 1, { pay_status: 2 }),
    seed(6104, 5, [36, 3, kele, '16:00', '16:30'], 2, { pay_status: 2, expert_name: '沈知远', remote_price: 300 }),
    seed(6105, -20, [14, 3, nuomi, '10:30', '11:00'], 3, { pay_status: 2 }),
    seed(6106, -34, [12, 2, kele, '15:00', '15:30'], 4, { pay_status: 4 }),
    seed(6107, -1, [12, 1, nuomi, '17:00', '17:30'], 4, { pay_status: 3, until: now() + 2 * 24 * 3600_000 }),
    seed(6108, -41, [12, 2, kele, '09:30', '10:00'], 4, { pay_status: 5 }),
    seed(6109, -60, [13, 3, nuomi, '09:30', '10:00'], 5, { pay_status: 2 }),
  ]
})

/** The latest made first; of those made together, the latest day. */
export const appointmentsOf = (user: User) =>
  appointments
    .filter(({ userId }) => userId === user.userId)
    .sort((a, b) => b.made - a.made || (b.r_date + b.start_time).localeCompare(a.r_date + a.start_time))

/** Bookings that the doctors made for their patients, as the list of those writes them. */
export const doctorBookings = table<ReservationRow & { userId: string; hospital_code: string }>(
  'doctorBookings',
  () => [
    {
      id: 6151,
      userId: LIN,
      hospital_code: 'BJ002',
      hos_name: findHospital('BJ002')!.name,
      type: 12,
      type_txt: '复诊',
      r_type: 1,
      r_status_txt: '待就诊',
      physician_name: doctors[5]!.name,
      pet_name: nuomi!.petName,
      r_date: time().add(9, 'day').format('YYYY-MM-DD'),
      start_time: '10:00:00',
      amount: 30,
    },
  ],
)

/* ---- when doctors have time ---- */

/** Bookings that a doctor takes on a day. */
const PLACES = 12

/** A doctor's day: the hours of work, what is booked of them, and how many bookings are still taken. */
export function dutyOf(doctor: Doctor, date: string) {
  const day = dayOf(date)
  const { opens, closes } = doctor.hospital
  const [first, last] = [opens > '09:00' ? opens : '09:00', closes && closes < '18:00' ? closes : '18:00']
  // a day off in each week or so
  const isOff = hash(`${doctor.code} works ${day}`) % 8 === 0 && day !== time().format('YYYY-MM-DD')
  const works = !isOff && !doctor.hospital.paused
  const workTime = works
    ? [
        [first, '12:00'],
        ['13:30', last],
      ]
    : []
  const hour = 14 + (hash(`${doctor.code} ${day}`) % 3)
  const others = works ? [{ start_time: `${hour}:00:00`, end_time: `${hour}:30:00` }] : []
  const booked = appointments
    .filter(({ doctor_code, r_date, status }) => doctor_code === doctor.code && r_date === day && status < 3)
    .map(({ start_time, end_time }) => ({ start_time, end_time }))
  const alreadyReg = [...others, ...booked, ...bookedBy(doctor, day)]
  const left = works ? Math.max(0, PLACES - alreadyReg.length) : 0
  return {
    workTime,
    halfTime: works ? [['12:00', '13:30']] : [],
    alreadyReg,
    generalRegResidueTotal: left,
    /** of return visits online, and of examinations */
    repeatDiagnosis: left,
    checkInspection: left,
  }
}

/** Whether a doctor is free at that time. */
function isFree(doctor: Doctor, { date, start, end }: BookingRequest) {
  const duty = dutyOf(doctor, date)
  const [from, until] = [seconds(start), seconds(end)]
  return (
    duty.generalRegResidueTotal > 0 &&
    from < until &&
    `${dayOf(date)} ${from}` > timeText() &&
    duty.workTime.some(([opens, closes]) => seconds(opens!) <= from && until <= seconds(closes!)) &&
    duty.alreadyReg.every(({ start_time, end_time }) => end_time <= from || until <= start_time)
  )
}

/** Makes a booking, which has to be paid within a quarter of an hour; undefined when the doctor is not free. */
export function book(user: User, request: BookingRequest): Appointment | undefined {
  if (request.doctor && !isFree(request.doctor, request)) return undefined
  const made = appointment(user.userId, request, newId())
  appointments.push(made)
  return made
}
