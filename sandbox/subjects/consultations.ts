import { newId, subject, table } from '../core'
import { type Consultation, consultation, consultations, doctorOnDuty } from '../data/consultations'
import { users } from '../data/users'

/** What a caller is told while no doctor answers; empty at other times. */
const offDuty = table<{ message: string }>('offDuty')

const states = {
  unpaid: { order_state: 10, consult_state: 2, easemob_group_id: '' },
  running: { order_state: 20, consult_state: 4 },
  ended: { order_state: 30, consult_state: 5 },
}

export default subject({
  'GET /user-api/doctor/distribute': ({ me, refuse }) =>
    me && offDuty[0] ? refuse(offDuty[0].message, 4012) : { doctor_code: doctorOnDuty.online },

  /** `state` 1: a new one can begin; 2: one is to be paid; 3: one is under way. */
  'POST /user-api/order/get-latest-order': ({ me, text, number }) => {
    const isAsked = (order: Consultation) =>
      order.userId === me.userId &&
      (!number('consult_type') || order.consult_type === number('consult_type')) &&
      (!text('doctor_code') || order.doctor_code === text('doctor_code'))
    const latest = consultations.findLast(isAsked)
    const state = { 10: 2, 20: 3 }[latest?.order_state ?? 0] ?? 1
    if (state === 1) return { state, order_sn: '', easemob_group_id: '' }
    return { state, order_sn: latest!.order_sn, easemob_group_id: latest!.easemob_group_id }
  },

  /* ---- for tests ---- */

  /** What happens in the mini program: `mobile` begins a free consultation, `state` says how far it comes. */
  'POST /sandbox/consult': ({ text }) => {
    const user = users.find(({ userMobile }) => userMobile === text('mobile', '13800000001'))!
    const order = consultation(user.userId, `3${newId()}`, states[text('state', 'running') as keyof typeof states])
    consultations.push(order)
    return order
  },
  /** No doctor answers any more; `phone` is where to call instead. */
  'POST /sandbox/doctors-off-duty': ({ text }) => {
    offDuty.splice(0, 1, { message: `医生们都在忙，您可以先打电话咨询_${text('phone', '4000000000')}` })
    return null
  },
})
