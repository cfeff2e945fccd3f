import { subject } from '../core'
import { doctorBookings, dutyOf } from '../data/appointments'
import { findDoctor } from '../data/doctors'

export default subject({
  'POST /api/app/reservation/doctor-on-duty-info': ({ text, refuse }) => {
    const doctor = findDoctor(text('doctor_code'))
    return doctor ? dutyOf(doctor, text('r_date')) : refuse('医生不存在')
  },

  'GET /api/web/reservation/zl-list': ({ me, number, text }) => ({
    list: doctorBookings.filter(
      ({ userId, r_type, hospital_code }) =>
        userId === me.userId &&
        (!number('r_type') || Number(r_type) === number('r_type')) &&
        (!text('hospital_code') || hospital_code === text('hospital_code')),
    ),
  }),
})
