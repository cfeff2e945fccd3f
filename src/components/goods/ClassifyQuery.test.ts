import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import ClassifyQuery from './ClassifyQuery.vue'
import { allGoods } from './classifyQuery/classes'

const page = { route: 'p', query: {}, phase: 'shown', loaded: true, listeners: new Map() }
const classes = [
  { gc_id: 1, gc_name: '主粮', children: [{ gc_id: 11, gc_name: '进口粮' }] },
  { gc_id: 2, gc_name: '洗护' },
]
function bar(props = {}) {
  const wrapper = mount(ClassifyQuery, {
    props: {
      classes,
      modelValue: allGoods(),
      'onUpdate:modelValue': modelValue => wrapper.setProps({ modelValue }),
      ...props,
    },
    global: { provide: { [PAGE as symbol]: page }, stubs: { teleport: true } },
  })
  const tap = async (text: string) => {
    await wrapper
      .findAll('button')
      .findLast(button => button.text().startsWith(text))!
      .trigger('click')
    await flushPromises()
  }
  return { wrapper, tap, query: () => wrapper.props('modelValue'), title: () => wrapper.get('button').text() }
}

it('chooses a class of either level, and all of them again', async () => {
  const { tap, query, title } = bar()
  await tap('全部分类')
  await tap('主粮')
  expect(query()).toEqual(allGoods())
  await tap('进口粮')
  expect([query(), title()]).toEqual([{ gcId: 11, parentId: 1, sort: 'mixed' }, '进口粮'])
  await tap('全部')
  expect([query(), title()]).toEqual([{ gcId: 1, parentId: '', sort: 'mixed' }, '主粮'])
  await tap('洗护')
  expect(query().gcId).toBe(2)
  await tap('全部分类')
  expect([query(), title()]).toEqual([allGoods(), '全部分类'])
})

it.each([
  [false, ['cheap', 'dear', 'cheap', 'sales', 'cheap']],
  [true, ['dear', 'cheap', 'dear', 'sales', 'dear']],
])('sorts by price in turns, and anew after the sales', async (dearFirst, sorts) => {
  const { tap, query } = bar({ dearFirst })
  for (const [index, sort] of sorts.entries()) {
    await tap(index === 3 ? '销量' : '价格')
    expect(query().sort).toBe(sort)
  }
})
