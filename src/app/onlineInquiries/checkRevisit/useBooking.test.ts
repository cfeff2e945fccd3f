import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import { PAGE } from '@/platform/pageEvents'
import type { Page } from '@/platform/pages'
import { setStorageSync } from '@/platform/storage'
import { DRAFTS, joinDrafts, readDrafts } from '@/store/drafts'
import { fakeServices, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { EXAMINATION, useBooking } from './useBooking'

const [LI, WANG] = [{ doctorCode: 'li' }, { doctorCode: 'wang' }]
/** who works on a day */
let plan: Record<string, object[]>
let screen: VueWrapper | undefined

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-05-06T08:00:00+08:00') })
  localStorage.clear()
  plan = {}
  fakeServices({
    [$api.getHosDoc]: ({ appointmentDate }: Record<string, unknown>) => ({
      statusCode: 200,
      success: true,
      result: plan[String(appointmentDate)] ?? [LI, WANG],
    }),
    [$api.getDocReg]: { code: 0, data: { workTime: [['09:00', '12:00']], checkInspection: 5 } },
  })
  restart()
})
afterEach(() => {
  screen?.unmount()
  vi.useRealTimers()
})

/** Opens the page; once more is what a reload does. */
async function open() {
  const page = { route: 'app/onlineInquiries/checkRevisit', query: {}, listeners: new Map() } as unknown as Page
  let booking!: ReturnType<typeof useBooking>
  const Screen = defineComponent(() => {
    booking = useBooking({ kind: EXAMINATION, hospitalCode: 'H1', hospital: () => ({}) as never, visit: {} as never })
    return () => null
  })
  screen?.unmount()
  screen = mount(Screen, { global: { provide: { [PAGE as symbol]: page } } })
  await booking.loadDay()
  await flushPromises()
  return {
    booking,
    chooseTime: (time: string) => (booking.slot = booking.slots.find(slot => slot.time === time)),
    async chooseDay(date: string) {
      booking.date = date
      await booking.chooseDay()
      await flushPromises()
    },
    marked: () => [booking.date.slice(5), booking.doctor?.doctorCode, booking.slot?.time ?? 'none'].join(' '),
  }
}

it('books neither another doctor nor another day in place of the chosen one', async () => {
  plan = { '2026/05/07': [LI] }
  const { booking, chooseTime, chooseDay, marked } = await open()
  booking.chooseDoctor(WANG as never)
  await flushPromises()
  chooseTime('10:00')
  await chooseDay('2026/05/07')
  expect(marked()).toBe('05/07 li none')
  await chooseDay('2026/05/06')
  chooseTime('10:00')
  expect(marked()).toBe('05/06 wang 10:00')

  // a reload finds that the doctor is off the plan, and another one that the day is over
  plan = { '2026/05/06': [LI] }
  expect((await open()).marked()).toBe('05/06 li none')
  plan = {}
  expect((await open()).marked()).toBe('05/06 wang 10:00')
  vi.setSystemTime(new Date('2026-05-07T00:10:00+08:00'))
  expect((await open()).marked()).toBe('05/07 wang none')
})

it('joins no hour of an ended session with a day that was chosen since', async () => {
  const { booking, chooseTime } = await open()
  booking.chooseDoctor(WANG as never)
  await flushPromises()
  chooseTime('10:00')
  const putAway = readDrafts()
  localStorage.clear()
  await (await open()).chooseDay('2026/05/07')
  setStorageSync(DRAFTS, joinDrafts(putAway, readDrafts()))
  expect((await open()).marked()).toBe('05/07 li none')
})
