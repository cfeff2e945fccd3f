// @vitest-environment node
import { expect, it } from 'vitest'
import { time } from '../core'
import { useSandbox } from '../testClient'

const { ask, signIn } = useSandbox()

interface Reply {
  code: number
  message: string
  data?: { reservationId: number }
}

it('gives a time to one pet only, until it is given back', async () => {
  const token = await signIn('13800000001')
  // somebody works that day
  const days = [3, 4, 5].map(ahead => time().add(ahead, 'day').format('YYYY/MM/DD'))
  const wish = { hospital_code: 'BJ001', doctor_code: 'D2003', pet_id: 'P2001', r_type: 12 }
  const book = (r_date: string, more = {}) =>
    ask<Reply>(
      '/api/app/reservation/create',
      { ...wish, r_date, start_time: '9:30', end_time: '10:00', ...more },
      token,
    )
  // Tries the days in turn and stops at the first that answers with data. `day` is declared
  // outside the loop because the later bookings must ask for that same day; if none works, `id`
  // stays undefined and the check fails.
  let booked: Reply | undefined
  let day = ''
  for (day of days) if ((booked = await book(day)).data) break
  const id = booked?.data?.reservationId
  expect(id).toBeTruthy()

  // The first wish, 9:00 to 10:00, overlaps the booked 9:30 to 10:00 without starting at the same
  // time. The other two ask for 11:00, so the taken time can't be what refuses them.
  const refusals = await Promise.all([
    book(day, { start_time: '9:00' }),
    book(day, { pet_id: 'P9999', start_time: '11:00', end_time: '11:30' }),
    book(day, { hospital_code: 'BJ002', start_time: '11:00', end_time: '11:30' }),
  ])
  expect(refusals.map(({ message }) => message)).toEqual([
    '该时段已被约走，请选择其他时间',
    '请选择自己的宠物',
    '该医生不在本院接诊',
  ])

  const cancel = () => ask<Reply>('/api/app/reservation/cancel', { id }, token)
  expect((await cancel()).code).toBe(0)
  expect((await cancel()).message).toBe('该预约已不能取消')
  expect((await book(day)).data).toBeTruthy()
})

it('has no visits to come once that their time has passed', async () => {
  const token = await signIn('13800000001')
  // Asks for 20 rows, as the default of 10 could hide open visits.
  const list = () =>
    ask<{ data: { list: { status: number }[] } }>('/api/web/reservation/list', { page_size: 20 }, token)
  // Statuses below 3 belong to visits that are neither over nor cancelled.
  const open = async () => (await list()).data.list.filter(({ status }) => status < 3).length
  expect(await open()).toBeGreaterThan(0)
  await ask('/sandbox/time', { days: 7 })
  expect(await open()).toBe(0)
})
