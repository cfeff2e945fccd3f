// @vitest-environment node
import { beforeEach, expect, it } from 'vitest'
import { moveClock, reset, time } from '../core'
import { findPayable } from '../payments'
import { findLocalOrder, moveLocalOrder } from '../shop/localOrders'
import { refundOf } from '../shop/requests'
import { placeServiceOrder } from '../shop/serviceOrders'
import { useSandbox } from '../testClient'
import { appointmentsOf, book, dutyOf } from './appointments'
import { communityGroups, groupState, joinGroup } from './communityGroups'
import { consultationsOf } from './consultations'
import { vets } from './doctors'
import { findSku } from './goods'
import { homeDoctorSigns } from './homeDoctor'
import { changePoints, pointsOf } from './points'
import { NUOMI, pets } from './pets'
import { findPrescription, prescribe, prescribedIn } from './prescriptions'
import { LIN, users } from './users'

const { ask, signIn } = useSandbox()
beforeEach(reset)
const lin = () => users.find(({ userId }) => userId === LIN)!
const nuomi = () => pets.find(({ petId }) => petId === NUOMI)!

it('brings a local order from its payment to the buyer, and closes one that nobody pays', () => {
  const order = findLocalOrder(lin(), '9900004')!
  expect(findPayable('9900004')).toMatchObject({ amount: 4650, state: 'open', financeCode: 'CW0101' })
  findPayable('9900004')!.paid('wechat')
  expect(findPayable('9900004')).toMatchObject({ state: 'paid' })
  const states = [order.orderListInfo.state]
  while (moveLocalOrder(order)) states.push(order.orderListInfo.state)
  expect(states).toEqual([22, 23, 34, 24, 25, 30])

  reset()
  moveClock({ days: 2 })
  expect(findPayable('9900004')).toMatchObject({ state: 'closed' })
})

it('gives money back step by step, and waits for goods that have to come back', async () => {
  const approve = (refund: string) => ask<{ state?: number }>('/sandbox/approve-refund', { refund })
  expect(refundOf(5111)).toEqual({ refund_id: 8101, state: 1 })
  for (const state of [20, 30, undefined]) expect((await approve('6000000000005111')).state).toBe(state)
  expect(refundOf(5111)).toMatchObject({ state: 2 })
  // the buyer has to send
  expect((await approve('6000000000005112')).state).toBeUndefined()
  expect([refundOf(5116), refundOf(5103)]).toEqual([undefined, undefined])
  expect((await approve('90000000004111')).state).toBe(2)
})

it('takes no more points than there are', () => {
  const before = pointsOf(lin())
  expect([changePoints(lin(), -before - 1, '兑换'), changePoints(lin(), -before, '兑换'), pointsOf(lin())]).toEqual([
    false,
    true,
    0,
  ])
})

it('books a doctor once for each time, and frees the time when nobody pays', () => {
  const day = [1, 2, 3].map(ahead => time().add(ahead, 'day').format('YYYY/MM/DD'))
  const doctor = vets[0]!
  const date = day.find(date => dutyOf(doctor, date).workTime.length)!
  const wish = { hospital: doctor.hospital, doctor, pet: nuomi(), r_type: 12, date, start: '9:30', end: '10:00' }
  const booked = book(lin(), wish)!
  expect(booked).toMatchObject({ amount: doctor.fee / 100, pay_status: 1, start_time: '09:30:00' })
  expect(dutyOf(doctor, date).alreadyReg).toContainEqual({ start_time: '09:30:00', end_time: '10:00:00' })
  expect([
    book(lin(), { ...wish, start: '09:00', end: '10:00' }),
    book(lin(), { ...wish, start: '12:00', end: '12:30' }),
  ]).toEqual([undefined, undefined])
  moveClock({ minutes: 16 })
  expect(findPayable(String(booked.id))).toMatchObject({ state: 'closed' })
  expect(appointmentsOf(lin()).find(({ id }) => id === booked.id)).toMatchObject({ status: 4, pay_status: 5 })
  expect(book(lin(), wish)).toBeDefined()
})

it('writes a prescription in some seconds, which allows its drugs for three days', () => {
  const drug = { sku_id: 231501, num: 2 }
  const number = prescribe(lin(), { pet: nuomi(), medicines: [drug] })
  expect([findPrescription(lin(), number), prescribedIn(lin(), [drug])]).toEqual([undefined, ''])
  moveClock({ seconds: 21 })
  expect(findPrescription(lin(), number)).toMatchObject({ pet_name: '糯米', prescription_status: 3 })
  expect(prescribedIn(lin(), [drug])).toBe(number)
  expect(prescribedIn(lin(), [{ ...drug, num: 3 }])).toBe('')
  expect(prescribedIn(lin(), [])).toBe('')
  moveClock({ days: 3, minutes: 1 })
  expect(prescribedIn(lin(), [drug])).toBe('')
})

it('signs a home doctor once that the package is paid', () => {
  const order = placeServiceOrder(lin(), { sku: findSku(254301)!, count: 1, order_type: '18' })!
  const before = homeDoctorSigns.length
  findPayable(order.order_sn)!.paid('card')
  expect(homeDoctorSigns).toHaveLength(before + 1)
  expect(homeDoctorSigns[0]).toMatchObject({ sign_id: order.sign_id, sign_status: 1, pack_name: '家庭医生季度' })
})

it('counts orders of neighbours until their group is over', () => {
  const group = communityGroups[0]!
  const order = { user: lin(), order_sn: 'a', order_id: 1, amount: group.min_amount }
  expect([groupState(group), joinGroup(group.id, order), groupState(group)]).toEqual([0, true, 1])
  moveClock({ days: 1 })
  expect(joinGroup(group.id, order)).toBe(false)
})

it('gives the money back when too few neighbours have ordered', () => {
  const order = () => findLocalOrder(lin(), '9930011')
  expect(order()).toMatchObject({ orderListInfo: { state: 22, group_info: { group_status: 0 } } })
  moveClock({ hours: 21 })
  expect(order()).toMatchObject({
    orderListInfo: { state: 11, group_info: { group_status: 2 } },
    refundInfo: { refundState: 3, refundMoney: order()!.orderListInfo.totalMoney },
  })
})

it('turns the code of a card into the card, once', async () => {
  const token = await signIn('13800000001')
  const order = placeServiceOrder(lin(), { sku: findSku(252201)!, count: 1 })!
  findPayable(order.order_sn)!.paid('wechat')
  const code = order.code_list[0]!.vr_code
  const usage = () =>
    ask<{ result: { batchInfo?: { orderId: string } } }>(
      '/scrm-mini-api/ensurecards/queryWrittenOffUseInfo',
      { writtenOffCode: code },
      token,
    )
  expect((await usage()).result.batchInfo).toBeNull()
  expect(await ask('/sandbox/redeem-code', { code })).toEqual({ done: true })
  expect(await ask('/sandbox/redeem-code', { code })).toHaveProperty('message')
  expect((await usage()).result.batchInfo).toMatchObject({ orderId: String(order.order_id) })
  expect(order.state_desc).toBe('已完成')
})

it('holds a consultation in the other app, button by button', async () => {
  await signIn('13800000001')
  const tap = async (path: string, action?: string) =>
    (await ask<{ actions: string[] }>('/sandbox/other-app', { path, action })).actions
  const submit = '/app/inquiriesOrder/submit?type=2'
  expect(await tap(submit)).toEqual(['提交问诊'])
  await tap(submit, '提交问诊')
  const list = 'app/inquiriesOrder/orderList'
  expect(await tap(list)).toEqual(['支付'])
  expect(await tap(list, '支付')).toEqual(['医生接诊'])
  expect(await tap(list, '医生接诊')).toEqual(['医生开处方', '结束问诊'])
  expect(await tap('app/unknown')).toEqual([])
})

it('takes a consultation out of the package that pays for it', async () => {
  await signIn('13800000001')
  const path = '/app/inquiriesOrder/submit?type=2&signId=6302'
  const quick = () =>
    homeDoctorSigns
      .find(({ sign_id }) => sign_id === 6302)!
      .service_details.flatMap(({ services }) => services)
      .find(({ service_id }) => service_id === 6)!.service_used_freq
  const before = quick()
  await ask('/sandbox/other-app', { path, action: '提交问诊' })
  expect(quick()).toBe(before + 1)
  expect(consultationsOf(lin()).at(-1)).toMatchObject({ amount: 0, consult_state: 2 })
})
