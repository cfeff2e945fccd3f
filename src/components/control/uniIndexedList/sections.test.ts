import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import UniIndexedList from '../UniIndexedList.vue'
import { sectionsByLetter } from './sections'

test('records come under their letters, digits first, in the order of the answer', () => {
  const records = ['B1', 'A1', '#1', 'B2', '9x'].map(name => ({ letter: name[0]!, name }))
  expect(sectionsByLetter(records, ({ name }) => name)).toEqual([
    { letter: '9', data: ['9x'] },
    { letter: 'A', data: ['A1'] },
    { letter: 'B', data: ['B1', 'B2'] },
    { letter: '#', data: ['#1'] },
  ])
})

test('a tap tells of the row and of all checked ones, also for a list that was filled later', async () => {
  const page = { listeners: new Map() }
  const list = mount(UniIndexedList, {
    props: { options: [], showField: 'title', showSelect: true },
    slots: { default: 'head' },
    global: { provide: { [PAGE as symbol]: page } },
  })
  const [cat, dog] = [{ title: '布偶' }, { title: '柴犬', checked: true }]
  await list.setProps({
    options: [
      { letter: 'top', type: 'custom', data: [] },
      { letter: 'B', data: [cat] },
      { letter: 'C', data: [dog] },
    ],
  })
  expect(list.text()).toContain('head')
  await list.findAll('li button')[0]!.trigger('click')
  const row = { key: 'B', name: '布偶', type: undefined, item: cat, checked: true }
  expect(list.emitted('click')).toEqual([
    [{ item: row, select: [row, { key: 'C', name: '柴犬', type: undefined, item: dog, checked: true }] }],
  ])
})
