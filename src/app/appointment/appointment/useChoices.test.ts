import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import { PAGE } from '@/platform/pageEvents'
import type { Page } from '@/platform/pages'
import { fakeServices, restart } from '@/store/fakeServices'
import type { Pet } from '@/store/types'
import { $api } from '@/utils/api'
import { type Choices, useChoices } from './useChoices'

const NOW = '2026-05-06T08:00:00+08:00'
const [TODAY, TOMORROW] = ['2026/05/06', '2026/05/07']
const [CHEAP, DEAR] = [
  { doctorCode: 'cheap', doctorName: '周屿', regPrice: 30, regType: 'DV000089' },
  { doctorCode: 'dear', doctorName: '俞曼', regPrice: 60, regType: 'DV000091' },
]
const DAY = { workTime: [['09:00', '12:00']], generalRegResidueTotal: 5 }

const accepted = (result: object) => ({ statusCode: 200, success: true, result })

/** who works on a day, the first one first; and what is taken of their time */
let plan: Record<string, object[]>
let taken: { start_time: string; end_time: string }[]

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(NOW) })
  localStorage.clear()
  plan = {}
  taken = []
  fakeServices({
    [$api.getHosSettings]: accepted({ itemList: [{ id: 12 }, { id: 31 }] }),
    [$api.getHosInfo]: accepted({ hospitalOpeningHours: '08:00:00' }),
    [$api.getHosDoc]: ({ appointmentDate }: Record<string, unknown>) =>
      accepted(plan[String(appointmentDate)] ?? [CHEAP, DEAR]),
    [$api.getDocReg]: () => ({ code: 0, data: { ...DAY, alreadyReg: taken } }),
  })
  restart()
})
afterEach(() => {
  screen?.unmount()
  vi.useRealTimers()
})

let screen: VueWrapper | undefined
/** Opens the page; once more is what a reload does. */
async function open(more: Partial<Parameters<typeof useChoices>[0]> = {}) {
  const page = { route: 'app/appointment/appointment', query: {}, listeners: new Map() } as unknown as Page
  let choices!: Choices
  const Screen = defineComponent(() => {
    choices = useChoices({ kind: 1, hospitalCode: 'H1', ...more })
    return () => null
  })
  screen?.unmount()
  screen = mount(Screen, { global: { provide: { [PAGE as symbol]: page } } })
  const settle = async <Value>(work?: Value) => {
    await work
    await flushPromises()
  }
  await settle(choices.load())
  return {
    choices,
    settle,
    /** a tap on a day, as its strip tells it */
    async chooseDay(date: string) {
      choices.date = date
      await settle(choices.chooseDay())
    },
    /** what would be booked, as the page shows it */
    marked: () => [choices.date.slice(5), choices.doctor?.doctorCode, choices.slot?.time ?? 'none'].join(' '),
  }
}

it('marks the first free time once the page opens, and after each tap on another day, doctor or project', async () => {
  const { choices, settle, chooseDay, marked } = await open()
  expect(marked()).toBe('05/06 cheap 9:00')
  choices.chooseTime('10:30')
  await settle(choices.chooseDoctor(DEAR as never))
  expect(marked()).toBe('05/06 dear 9:00')
  choices.chooseTime('10:00')
  await settle(choices.chooseDoctor(DEAR as never))
  expect(marked()).toBe('05/06 dear 10:00')
  // an hour long: it can still begin at ten, but not at half past
  await settle(choices.chooseProject(31))
  expect(marked()).toBe('05/06 dear 10:00')
  await settle(choices.chooseProject(12))
  choices.chooseTime('10:30')
  await settle(choices.chooseProject(31))
  expect(marked()).toBe('05/06 dear 9:00')
  await chooseDay(TOMORROW)
  expect(marked()).toBe('05/07 dear 9:00')
})

it('books nobody in place of a doctor who is off the plan, until the user taps them or a time of theirs', async () => {
  plan = { [TODAY]: [CHEAP], [TOMORROW]: [DEAR] }
  const { choices, settle, chooseDay, marked } = await open()
  await chooseDay(TOMORROW)
  expect(marked()).toBe('05/07 dear none')
  await settle(choices.chooseProject(31))
  expect(marked()).toBe('05/07 dear none')
  await chooseDay(TODAY)
  expect(marked()).toBe('05/06 cheap 9:00')
  await chooseDay(TOMORROW)
  choices.chooseTime('10:00')
  expect(marked()).toBe('05/07 dear 10:00')
  await chooseDay(TODAY)
  expect(marked()).toBe('05/06 cheap none')
  await settle(choices.chooseDoctor(CHEAP as never))
  expect(marked()).toBe('05/06 cheap 9:00')
  await chooseDay(TOMORROW)
  choices.chooseTime('10:00')

  // the plan changes while the user looks at something else
  plan = {}
  await settle(choices.load())
  expect(marked()).toBe('05/07 dear 10:00')
  plan = { [TOMORROW]: [CHEAP] }
  await settle(choices.load())
  expect(marked()).toBe('05/07 cheap none')

  plan = { [TODAY]: [DEAR] }
  localStorage.clear()
  expect((await open({ doctorCode: 'cheap' })).marked()).toBe('05/06 dear none')
})

it.each([
  ['that the user has chosen', '10:00'],
  ['that was free first', '9:00'],
])('marks no other time in place of one %s, neither at once nor after a reload', async (_, time) => {
  const { choices, settle, marked } = await open()
  if (time !== '9:00') choices.chooseTime(time)
  taken = [{ start_time: time, end_time: time.replace(':00', ':30') }]
  await settle(choices.load())
  expect(marked()).toBe('05/06 cheap none')
  expect((await open()).marked()).toBe('05/06 cheap none')
})

it('marks no time when the chosen one has begun or its day is over', async () => {
  const { settle, marked } = await open()
  await vi.advanceTimersByTimeAsync(61 * 60_000)
  expect(marked()).toBe('05/06 cheap none')

  const { choices, marked: next } = await open()
  choices.chooseTime('11:00')
  await vi.advanceTimersByTimeAsync(16 * 3600_000)
  await settle()
  expect(next()).toBe('05/07 cheap none')

  choices.chooseTime('11:00')
  vi.setSystemTime(new Date('2026-05-08T00:10:00+08:00'))
  expect((await open()).marked()).toBe('05/08 cheap none')
})

it('leaves a groomer who cannot do the new project for one who can, at the first free time', async () => {
  const { choices, settle, marked } = await open({ kind: 2 })
  choices.chooseTime('10:00')
  await settle(choices.chooseProject(21))
  expect(marked()).toBe('05/06 dear 9:00')
})

it('asks for another time only where the new pet takes longer, and not when its record is read again', async () => {
  const { choices, settle, marked } = await open()
  const [cat, rabbit] = [{ petId: 'a', petKindof: 1000 } as Pet, { petId: 'b', petKindof: 1002 } as Pet]
  choices.choosePet(cat)
  choices.chooseTime('10:30')
  choices.choosePet({ ...cat })
  await settle()
  expect(marked()).toBe('05/06 cheap 10:30')
  choices.choosePet(rabbit)
  await settle()
  expect(marked()).toBe('05/06 cheap 9:00')
})
