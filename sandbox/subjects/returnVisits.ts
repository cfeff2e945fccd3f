/*
 * Lets a user book, list and cancel return visits, and offers the earlier records and the
 * examinations to choose from. A booking passes its checks in order: doctor and pet, the
 * conditions of its type, then the doctor's duty on that day. Only a free time reaches
 * `bookReturnVisit`.
 */
import { subject } from '../core'
import { dutyOf } from '../data/appointments'
import { bookReturnVisit, cancelReturnVisit, returnVisitsOf } from '../data/consultAppointments'
import { findDoctor, vets } from '../data/doctors'
import { findHospital } from '../data/hospitals'
import { medRecords } from '../data/medRecords'
import { findPet } from '../data/pets'

/* Visits that follow an earlier one. */

/** By the codes of the tags that a hospital has for them. */
const programs = [
  {
    program_name: '影像检查',
    program_name_options: [
      { program_code: '5601', program_name: 'CT检查' },
      { program_code: '5602', program_name: '核磁共振' },
    ],
  },
  {
    program_name: '体检化验',
    program_name_options: [
      { program_code: '0702', program_name: '基础体检' },
      { program_code: '0704', program_name: '寄生虫检查' },
    ],
  },
]

/**
 * Pads '9:30:00' to '09:30:00', so that comparing clocks as text follows their order in time. The
 * input must already include seconds.
 */
const seconds = (clock: string) => clock.padStart(8, '0')

export default subject({
  'GET /user-api/appointment/med-record-list': ({ me, text, answer, refuse, page }) => {
    const pet = findPet(me, text('pet_id'))
    if (!pet) return refuse('宠物不存在')
    const own = medRecords
      .filter(({ pet_id }) => pet_id === pet.petId)
      .map((record, index) => {
        const hospital = findHospital('BJ002')!
        // Records take turns between the first two vets of the hospital, which must therefore have
        // at least two. This happens before paging, so a record keeps its doctor on every page.
        const doctor = vets.filter(vet => vet.hospital === hospital)[index % 2]!
        return {
          reg_id: record.reg_id,
          orgid: record.orgid,
          physician_id: doctor.code,
          physician_name: doctor.name,
          // some records have no hospital
          hospital_code: index === 2 ? '' : hospital.code,
          hospital_name: record.hospital_name,
          main_symptom: record.main_symptom,
          end_time: record.end_time ?? record.create_time,
        }
      })
    const { rows, total } = page(own)
    return answer(rows, { page_count: total })
  },

  'GET /user-api/inspect/program/list': () => programs,

  'GET /user-api/appointment/list': ({ me, answer, page }) => {
    const { rows, total } = page(returnVisitsOf(me), 5)
    return answer(rows, { total })
  },
  'POST /user-api/appointment/create': ({ me, body, text, number, refuse }) => {
    const doctor = findDoctor(text('third_doctor_code'))
    const pet = findPet(me, text('pet_id'))
    // Type 1 needs a doctor who works online, type 2 at least one chosen item.
    const type = number('appointment_type')
    if (!doctor || !pet) return refuse('请选择医生和宠物')
    if (type === 1 && !doctor.online) return refuse('该医生暂不支持线上复诊')
    const items = (body.appointment_items ?? []) as { program_name: string }[]
    if (type === 2 && !items.length) return refuse('请选择预约项目')
    const [day, from, until] = [text('r_date'), seconds(text('start_time')), seconds(text('end_time'))]
    const { workTime, alreadyReg, generalRegResidueTotal } = dutyOf(doctor, day)
    // The whole visit must fit into one working period and overlap no booking. With work from
    // 09:00 to 12:00 and a booking from 10:00:00 to 10:30:00, a visit at 10:30:00 is free, since
    // touching ends are allowed, but one at 10:15:00 is not.
    const isFree =
      generalRegResidueTotal > 0 &&
      workTime.some(([opens = '', closes = '']) => `${opens}:00` <= from && until <= `${closes}:00`) &&
      alreadyReg.every(({ start_time, end_time }) => end_time <= from || until <= start_time)
    if (!isFree) return refuse('该时段已被约满，请选择其他时间')
    const { appointment_id } = bookReturnVisit(me, {
      doctor,
      pet,
      type,
      start: `${day} ${from}`,
      end: `${day} ${until}`,
      items: items.map(({ program_name }) => program_name),
    })
    return { appointment_id }
  },
  'POST /user-api/appointment/cancel': ({ me, number, refuse }) => {
    // A returned problem is the text of the refusal, and an empty result means that the visit was
    // cancelled.
    const problem = cancelReturnVisit(me, number('appointment_id'))
    return problem ? refuse(problem) : null
  },
})
