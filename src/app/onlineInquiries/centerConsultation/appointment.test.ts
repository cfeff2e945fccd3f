import { expect, it } from 'vitest'
import { actionsOf, minutesLate } from './appointment'

const start = new Date('2026-05-08T10:00:00+08:00').getTime()
const visit = { appointment_id: 1, start_at: '2026-05-08 10:00:00', end_at: '2026-05-08 10:30:00' }
const online = { ...visit, appointment_type: 1, appointment_status: 3, is_execute: 2 }
const atHospital = { ...visit, appointment_type: 2, appointment_status: 1 }

const [MINUTE, HOUR] = [60, 3600]
const wait = (left: string) => ({ wait: `距离您的问诊时间还有${left}` })

it.each([
  [4 * HOUR, { cancel: true }],
  [3 * HOUR, wait('3小时')],
  [3 * HOUR - 1, wait('3小时')],
  [HOUR + 2 * MINUTE + 5, wait('1小时3分钟')],
  [HOUR - 1, wait('60分钟')],
  [5 * MINUTE, wait('5分钟')],
  [5 * MINUTE - 1, { enter: true }],
  [-30 * MINUTE, { enter: true }],
  [-30 * MINUTE - 1, {}],
])('offers for a return visit in %i seconds: %j', (seconds, offers) => {
  const found = Object.entries(actionsOf(online, start - seconds * 1000)).filter(([, value]) => value)
  expect(Object.fromEntries(found)).toEqual(offers)
})

it('lets a visit at the hospital be cancelled until three hours before', () => {
  expect(actionsOf(atHospital, start - (3 * HOUR + 1) * 1000)).toEqual({ call: true, cancel: true })
  expect(actionsOf(atHospital, start - 3 * HOUR * 1000)).toEqual({ call: true, cancel: false })
  expect(actionsOf({ ...online, is_execute: 3 }, start)).toMatchObject({ enter: false })
})

it('knows since when a return visit should be open, until the service opens it or its time is over', () => {
  const late = (seconds: number, is_execute = 1) => minutesLate({ ...online, is_execute }, start + seconds * 1000)
  expect([-5 * MINUTE, 1 - 5 * MINUTE, 0, 30 * MINUTE, 30 * MINUTE + 1].map(seconds => late(seconds))).toEqual([
    undefined,
    0,
    5,
    35,
    undefined,
  ])
  expect([late(0, 2), minutesLate(atHospital, start)]).toEqual([undefined, undefined])
})
