import { flushPromises, mount } from '@vue/test-utils'
import { Picker } from 'vant'
import { expect, test } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import ChoiceSheet from './ChoiceSheet.vue'
import { dateColumns, type DatePart, datePartsOf, dateTextOf } from './dateSheet/columns'
import DateSheet from './DateSheet.vue'
import UniStar from './UniStar.vue'
import WordHighlight from './WordHighlight.vue'

const global = { provide: { [PAGE as symbol]: { phase: 'shown', listeners: new Map() } } }

test.each([
  { wanted: '2023-02-31', shows: '2023-02-28', ends: ['2000', '01', '01', '2030', '12', '28'] },
  { wanted: '2026-08-20', max: '2026-05-06', shows: '2026-05-06', ends: ['2000', '01', '01', '2026', '05', '06'] },
  { wanted: '1999-12-31', min: '2001-03-04', shows: '2001-03-04', ends: ['2001', '03', '04', '2030', '12', '31'] },
  { wanted: '2026-05-06 08:00', min: '2026-05-06 09:30', last: 'minute', shows: '2026-05-06 09:30' },
  { wanted: '2026-05-07 08:00:59', min: '2026-05-06 09:30', last: 'minute', shows: '2026-05-07 08:00' },
  { wanted: '2026-05', last: 'month', shows: '2026-05' },
] as const)('a date wheel asked for $wanted shows $shows', ({ wanted, min = '2000', max = '2030', shows, ...row }) => {
  const { last = 'day' } = row as { last?: DatePart }
  const { date, columns } = dateColumns(datePartsOf(wanted), datePartsOf(min), datePartsOf(max), last)
  expect(dateTextOf(date)).toBe(shows)
  if (!('ends' in row)) return
  const ends = [columns.map(column => column[0]!), columns.map(column => column.at(-1)!)].flat()
  expect(ends.map(({ text }) => text.slice(0, -1))).toEqual(row.ends)
})

test('a date sheet starts at its value and reports what was confirmed, not what was only turned to', async () => {
  const sheet = mount(DateSheet, { props: { show: true, modelValue: '2024-02-29' }, global })
  await flushPromises()
  const wheel = sheet.findComponent(Picker)
  expect(wheel.props('modelValue')).toEqual([2024, 2, 29])
  wheel.vm.$emit('change', { selectedValues: [2023, 2, 29] })
  await flushPromises()
  expect(sheet.emitted('update:modelValue')).toBe(undefined)
  wheel.vm.$emit('confirm')
  expect([sheet.emitted('change'), sheet.emitted('update:show')]).toEqual([[['2023-02-28']], [[false]]])
})

test('a tap in a choice sheet chooses and closes; the chosen row again is no change', async () => {
  const options = [
    { text: '不想要了', value: 0 },
    { text: '拍错了', value: 1 },
  ]
  const sheet = mount(ChoiceSheet<number>, { props: { show: true, modelValue: 0, options }, global })
  await flushPromises()
  const [first, second] = sheet.findAll('[role=radio]')
  await first!.trigger('click')
  expect([sheet.emitted('update:show'), sheet.emitted('change')]).toEqual([[[false]], undefined])
  await second!.trigger('click')
  expect([sheet.emitted('update:modelValue'), sheet.emitted('change')]).toEqual([[[1]], [[options[1]]]])
})

test('stars show the fraction of a score, and give halves', async () => {
  const score = mount(UniStar, { props: { score: '4.35' } })
  expect(score.findAll('.filled').map(star => star.attributes('style'))).toEqual([
    ...Array<string>(4).fill('width: 100%;'),
    'width: 35%;',
  ])
  expect(score.find('button').exists()).toBe(false)
  const giving = mount(UniStar, { props: { modelValue: 0, half: true } })
  await giving.get('[aria-label="3.5星"]').trigger('click')
  expect(giving.emitted('update:modelValue')).toEqual([[3.5]])
})

test.each([
  ['方禾(A座)A', '(a', ['(A']],
  ['a*b*', '*', ['*', '*']],
  ['<b>猫</b>', '猫', ['猫']],
  ['花坞', ' ', []],
])('%s marked by %s', (text, word, marked) => {
  const highlight = mount(WordHighlight, { props: { text, word } })
  expect([highlight.text(), highlight.findAll('mark').map(mark => mark.text())]).toEqual([text, marked])
})
