import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Period, Slot } from './slots'
import TimeChoice from './TimeChoice.vue'

const slot = (type: Period, time: string, isFree = true): Slot => ({
  date: '2026/05/08',
  time,
  endTime: '',
  type,
  isFree,
})

it('leaves the user at the part of the day that they look at, until nothing in it is free', async () => {
  const slots = [slot('am', '9:00'), slot('pm', '14:00'), slot('night', '19:00')]
  const choice = mount(TimeChoice, { props: { slots, state: 'ready', what: '复诊' } })
  const shown = () => choice.findAll('.times button').map(time => time.text())
  expect(shown()).toEqual(['9:00-'])
  await choice.findAll('.option-row button')[1]!.trigger('click')
  await choice.setProps({ slots: [...slots] })
  expect(shown()).toEqual(['14:00-'])
  await choice.setProps({ slots: [slot('am', '9:00', false), slot('pm', '14:00', false), slots[2]!] })
  expect(shown()).toEqual(['19:00-'])
})
