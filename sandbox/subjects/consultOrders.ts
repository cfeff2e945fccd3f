/*
 * Serves the list and detail pages of a user's consultations and the actions on them: cancelling,
 * evaluating, asking for a refund and appealing. Handlers for a single order fetch it through
 * `ownOrder` and then change it in place, so `order_state`, `consult_state` and `is_evaluate`
 * decide which action is still possible afterwards. The refund states lie outside those that
 * `hasEnded` accepts, which closes evaluation and a second refund once money is being returned.
 * Evaluations go to the shared `ownEvaluations`, apart from the order.
 */
import { type Call, newId, subject, table, timeText } from '../core'
import { type Consultation, findConsultation, newestConsultations, ownEvaluations } from '../data/consultations'
import { dutyOf } from '../data/appointments'
import { findDoctor } from '../data/doctors'
import { returnService } from '../data/homeDoctor'
import { prescriptions, withdrawPrescription } from '../data/prescriptions'

/* What users do with consultations in the app itself: see, cancel and evaluate them, and ask for a refund. */

const refundStates = [4041, 4042, 4043, 4044, 4047]
/**
 * An order can end in two ways: its own state reaches 30, or it stays at 20 while the consultation
 * reaches 5. Tabs, evaluation and refund share this test, so a change here affects all three.
 */
const hasEnded = ({ order_state, consult_state }: Consultation) =>
  order_state === 30 || (order_state === 20 && consult_state === 5)

const tabs: Record<number, (order: Consultation) => boolean> = {
  10: ({ order_state }) => order_state === 10,
  30: hasEnded,
  // Includes 4047, which a paid order gets when it is cancelled before a doctor answers.
  40: ({ order_state }) => refundStates.includes(order_state),
}

/**
 * Throws for a missing order and for one of another user alike, so callers go on without a check.
 * Call it before changing anything.
 */
function ownOrder({ me, text, refuse }: Call) {
  const order = findConsultation(text('order_sn'))
  if (order?.userId !== me.userId) throw refuse('订单不存在')
  return order
}

const feedback = table<{ userId: string; content: string }>('consultFeedback')

/**
 * Ids follow the position, 1 for the first text to 12 for the last. Inserting a text in the middle
 * shifts the ids after it.
 */
const templates = [
  '医生很耐心，讲得清楚明白',
  '回复速度很快，省了跑医院的时间',
  '建议具体，照着做就好了',
  '用药剂量写得很细，放心',
  '半夜也有人回，太安心了',
  '态度温和，不吓唬人',
  '没有乱推荐东西，很实在',
  '图片看得仔细，判断很准',
  '把可能的原因都分析了一遍',
  '后续怎么观察也说明白了',
  '下次还找这位医生',
  '希望能再多聊几分钟',
].map((evaluate_content, index) => ({ id: index + 1, evaluate_content }))

/** Only paid consultations that have ended can be refunded. */
const mayRefund = (order: Consultation) => hasEnded(order) && order.amount > 0

export default subject({
  'GET /user-api/order/list': ({ me, number, answer, page }) => {
    // 99 has no entry in `tabs`, so a request without `tab_type`, like one with an unknown tab,
    // gets the whole list.
    const fits = tabs[number('tab_type', 99)] ?? (() => true)
    const own = newestConsultations(me).filter(fits)
    const { rows, total } = page(own, 5)
    return answer(
      rows.map(order => ({ ...order, real_time: timeText() })),
      { page_count: total },
    )
  },
  'GET /user-api/order/detail': call => {
    // The detail page gets the creation time as `create_at`; the list keeps `create_time`.
    const { create_time, ...order } = ownOrder(call)
    return { ...order, create_at: create_time, real_time: timeText() }
  },
  'POST /user-api/order/cancel': call => {
    const order = ownOrder(call)
    // Paid for or free, but not yet answered by a doctor. Together with state 10, these are the
    // orders that can be cancelled.
    const isWaiting = order.order_state === 20 && order.consult_state === 2
    if (order.order_state !== 10 && !isWaiting) return call.refuse('医生已接诊，订单不能取消')
    // A waiting order that cost something is refunded in full right away: 2900 paid gives
    // `refund_amount` 2900 and state 4047. Unpaid orders and free ones have nothing to give back
    // and just become 1.
    if (isWaiting && order.amount)
      Object.assign(order, {
        order_state: 4047,
        refund_amount: order.amount,
        refund_sn: `31${newId()}`,
        refund_time: timeText(),
        reason_type: 83,
      })
    else order.order_state = 1
    // Applies to both branches. State 6 also keeps the order out of the consultation list, which
    // takes 3 to 5.
    order.consult_state = 6
    returnService(order.order_sn)
    return null
  },

  'GET /user-api/consult/list': ({ me, answer, page }) => {
    // Leaves out orders that wait for a doctor (2), cancelled ones (6) and those without a chat
    // group.
    const held = newestConsultations(me).filter(
      ({ consult_state, easemob_group_id }) => consult_state > 2 && consult_state < 6 && easemob_group_id,
    )
    const { rows, total } = page(held, 5)
    const records = rows.map(order => {
      const doctor = findDoctor(order.doctor_code)
      return {
        ...order,
        head_portrait: order.doctor_avatar,
        doctor_level: doctor?.level,
        skilled: order.doctor_skills,
        doctor_first_reply_time: order.answered,
        finish_time: order.ended,
        prescription_code: prescriptions.find(({ order_sn }) => order_sn === order.order_sn)?.prescription_code ?? '',
      }
    })
    return answer(records, { page_count: total })
  },

  /* ---- evaluations ---- */

  'GET /user-api/order/evaluate-template/list': () => templates,
  'POST /user-api/order/evaluate/create': call => {
    const { text, number, refuse } = call
    const order = ownOrder(call)
    if (!hasEnded(order)) return refuse('问诊还没有结束')
    // 1 means not yet evaluated. Setting 2 below makes a second attempt fail here, so an order
    // adds one evaluation at most.
    if (order.is_evaluate !== 1) return refuse('您已评价过本次问诊')
    const names = ['timeliness_score', 'attitude_score', 'specialty_score', 'effective_score'] as const
    // Name and score stay paired, so the same list serves the range check, the average and the
    // stored fields.
    const scores = names.map(name => [name, number(name)] as const)
    const general = number('approval_rate_score')
    // The four scores have to be between 5 and 50, but just when there is no general score; any
    // general score other than 0 skips the check.
    if (!general && scores.some(([, score]) => score < 5 || score > 50)) return refuse('请先打分')
    order.is_evaluate = 2
    // A general score of 4 becomes 4 × 10 + 10 = 50. Without one, the average counts: 50, 40, 50
    // and 45 give 46.25, stored as 46.
    ownEvaluations.push({
      id: newId(),
      doctor_code: order.doctor_code,
      pet_name: order.pet_name,
      created_at: timeText(),
      colligation_score: general
        ? general * 10 + 10
        : Math.round(scores.reduce((sum, [, score]) => sum + score, 0) / names.length),
      ...Object.fromEntries(scores),
      come_from: general ? 1 : 2,
      content: text('content'),
    })
    return null
  },
  'POST /user-api/user/feedback/create': ({ me, text, refuse }) => {
    // Trimming serves the check for blank text; the content is stored as it was typed.
    if (!text('content').trim()) return refuse('请填写反馈内容')
    feedback.push({ userId: me.userId, content: text('content') })
    return null
  },

  /* ---- money back ---- */

  'GET /user-api/order/refund/info': call => {
    const { reason_type, refund_reason, apply_images } = ownOrder(call)
    return { reason_type, refund_remark: refund_reason, apply_images }
  },
  'POST /user-api/order/refund/apply': call => {
    const { body, text, number, refuse } = call
    const order = ownOrder(call)
    // Applying sets 4041, which `hasEnded` does not accept, so a second application for the same
    // order is refused here.
    if (!mayRefund(order)) return refuse('该订单不支持退款')
    if (number('reason_type') < 1 || number('reason_type') > 6) return refuse('请选择退款原因')
    Object.assign(order, {
      order_state: 4041,
      refund_amount: order.amount,
      refund_sn: `31${newId()}`,
      refund_time: timeText(),
      refund_reason: text('content'),
      reason_type: number('reason_type'),
      apply_images: Array.isArray(body.images) ? body.images : [],
    })
    withdrawPrescription(order.order_sn)
    return null
  },
  'POST /user-api/order/refund/appeal': call => {
    const { text, refuse } = call
    const order = ownOrder(call)
    // An appeal is possible from 4042 alone and leads to 4044, so it cannot be repeated from
    // there. Both states stay on the refund tab.
    if (order.order_state !== 4042) return refuse('该订单不能申诉')
    if (!text('appeal_remark').trim()) return refuse('请填写申诉原因')
    order.order_state = 4044
    return null
  },

  /* ---- doctors ---- */

  'POST /user-api/schedule/shop/doctor/has-schedule': ({ text, refuse }) => {
    const doctor = findDoctor(text('doctorCode'))
    if (!doctor) return refuse('未找到该医生')
    // A day without free registrations gives 0, which the app receives as an answer and not as a
    // refusal.
    const isFree = dutyOf(doctor, text('rDate')).generalRegResidueTotal > 0
    return { is_can_appoint: isFree ? 1 : 0, doctor_code: doctor.code, hospital_code: doctor.hospital.code }
  },
  'POST /user-api/user/add-click': () => null,
})
