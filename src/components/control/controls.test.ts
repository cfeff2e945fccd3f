import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { PAGE } from '@/platform/pageEvents'
import { askToSignIn } from '@/utils/login'
import DigitsInput from './DigitsInput.vue'
import KvButton from './KvButton.vue'
import KvNumberBox from './KvNumberBox.vue'
import KvTabs from './KvTabs.vue'
import OpenButton from './OpenButton.vue'
import SearchBar from './SearchBar.vue'
import SearchInput from './SearchInput.vue'
import Throttle from './Throttle.vue'

vi.mock('@/utils/login', () => ({ askToSignIn: vi.fn() }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const numberBox = (props: object) => {
  const box = mount(KvNumberBox, { props })
  const [minus, plus] = box.findAll('button')
  return { box, minus: minus!, plus: plus!, field: box.get('input') }
}

test.each([
  { props: { modelValue: 1.2, step: 0.1 }, tap: 'plus', gives: 1.3 },
  { props: { modelValue: 0.3, step: 0.1 }, tap: 'minus', gives: 0.2 },
  { props: { modelValue: '20', step: 0.5 }, tap: 'plus', gives: 20.5 },
  { props: { modelValue: 4.95, step: 0.1, max: 5 }, tap: 'plus', gives: undefined },
  { props: { modelValue: 1, min: 1 }, tap: 'minus', gives: undefined },
  { props: { modelValue: 6, max: 2 }, tap: 'minus', gives: 2 },
  { props: { modelValue: 3, disabled: true }, tap: 'plus', gives: undefined },
] as const)('a step from $props gives $gives', async ({ props, tap, gives }) => {
  const { box, ...buttons } = numberBox(props)
  await buttons[tap].trigger('click')
  expect(box.emitted('update:modelValue')).toEqual(gives && [[gives]])
  expect(box.emitted('handleNumberChange')).toEqual(gives && [[gives, tap]])
})

test('what was typed counts within the limits, and the field returns to them when it is left', async () => {
  const { box, field } = numberBox({ modelValue: 2, min: 1, max: 100 })
  const updates = () => box.emitted('update:modelValue')?.flat()
  await field.setValue('120')
  expect(updates()).toBe(undefined)
  await field.trigger('blur')
  expect([field.element.value, updates()]).toEqual(['100', [100]])
  await field.setValue('')
  await field.trigger('blur')
  expect([field.element.value, updates()]).toEqual(['1', [100, 1]])
  await field.setValue('3.7')
  await field.trigger('blur')
  expect([field.element.value, updates()]).toEqual(['3', [100, 1, 3]])
})

test.each([
  ['a digit is corrected', '1380000001', '138|50000001', '138|50000001'],
  ['a digit too much is typed', '13800000001', '1385|00000001', '138|00000001'],
  ['a blank is typed', '138', '13 |8', '13|8'],
  ['a number is pasted', '', '+86 138 0000 0001|', '13800000001|'],
  ['another number takes its place', '13800000001', '139 1111 2222|', '13911112222|'],
  ['another number is added to it', '13800000001', '13800000001139 1111 2222|', '13911112222|'],
])('when %s, the caret stays at its place', async (_, before, typed, after) => {
  const box = mount(DigitsInput, {
    props: { length: 11, modelValue: before, 'onUpdate:modelValue': modelValue => box.setProps({ modelValue }) },
  })
  const { element } = box.get('input')
  element.value = typed.replace('|', '')
  element.setSelectionRange(typed.indexOf('|'), typed.indexOf('|'))
  element.dispatchEvent(new InputEvent('input', { inputType: 'insertText' }))
  await nextTick()
  const caret = element.selectionStart!
  expect(`${element.value.slice(0, caret)}|${element.value.slice(caret)}`).toBe(after)
  expect(box.props('modelValue')).toBe(after.replace('|', ''))
})

test('a run of changes reaches the server once, also when the page closes meanwhile', async () => {
  const { box, plus } = numberBox({ modelValue: 1, debounce: true })
  for (let tap = 0; tap < 3; tap++) {
    await plus.trigger('click')
    vi.advanceTimersByTime(300)
  }
  expect(box.emitted('update:modelValue')).toEqual([[2], [3], [4]])
  expect(box.emitted('change')).toBe(undefined)
  vi.advanceTimersByTime(1000)
  expect(box.emitted('change')).toEqual([[4]])

  const change = vi.fn()
  const closed = numberBox({ modelValue: 1, debounce: true, onChange: change })
  await closed.plus.trigger('click')
  closed.box.unmount()
  vi.runAllTimers()
  expect(change.mock.calls).toEqual([[2]])
})

test('a value that the page sets is shown and not reported back', async () => {
  const { box, field } = numberBox({ modelValue: 5, min: 1 })
  await box.setProps({ modelValue: 3 })
  expect([field.element.value, box.emitted()]).toEqual(['3', {}])
  await box.setProps({ min: 2 })
  expect([field.element.value, box.emitted('update:modelValue')]).toEqual(['2', [[2]]])
})

test('tabs tell what was chosen, turn their order, and follow their value', async () => {
  const options = [
    { title: '综合' },
    { title: '销量', sort: 'asc' as const },
    { title: '价格', sort: true },
    { title: '新品' },
  ]
  const tabs = mount(KvTabs, { props: { options, value: 2, sticky: true, offsetTop: 10 } })
  expect(tabs.get('[aria-selected=true]').find('i').exists()).toBe(true)
  expect(tabs.attributes('style')).toContain('top: 10px')
  const [, sales, price] = tabs.findAll('button')
  await sales!.trigger('click')
  await sales!.trigger('click')
  await price!.trigger('click')
  expect(options.map(({ sort }) => sort)).toEqual([undefined, 'asc', 'asc', undefined])
  expect(tabs.emitted('update:value')).toEqual([[1], [1], [2]])
  await tabs.setProps({ offsetTop: 'auto' })
  expect(tabs.classes()).not.toContain('sticky')
})

test('a throttle lets the first tap through and the next after its time; a button in it is its face only', async () => {
  const slot = { components: { KvButton }, template: '<KvButton>领取</KvButton>' }
  const gate = mount(Throttle, { props: { throttleTime: 300 }, slots: { default: slot } })
  for (const pause of [200, 150, 0]) {
    await gate.get('span').trigger('click')
    vi.advanceTimersByTime(pause)
  }
  expect(gate.emitted('click')).toHaveLength(2)
  expect(gate.findAll('button')).toHaveLength(1)
})

test('only a signed-in user gets through an open button', async () => {
  const onClick = vi.fn()
  const gate = mount(OpenButton, { props: { onClick }, slots: { default: '领取' } })
  for (const signedIn of [false, true]) {
    vi.mocked(askToSignIn).mockResolvedValue(signedIn)
    await gate.trigger('click')
    expect(onClick).toHaveBeenCalledTimes(signedIn ? 1 : 0)
    vi.advanceTimersByTime(301)
  }
})

test('a code counts while a Chinese keyboard still composes it, and loses its blanks at the end', async () => {
  for (const end of ['compositionend', 'blur']) {
    const code = mount(DigitsInput, { props: { modelValue: '', letters: true } })
    await code.trigger('compositionstart')
    code.element.value = 'a b'
    await code.trigger('input')
    expect([code.element.value, code.emitted('update:modelValue')]).toEqual(['a b', [['ab']]])
    await code.trigger(end)
    expect(code.element.value).toBe('ab')
  }
})

test('a search goes out without emoji, and not before a syllable is composed', async () => {
  const bar = mount(SearchBar, { global: { provide: { [PAGE as symbol]: { listeners: new Map() } } } })
  const field = bar.get('input')
  field.element.value = 'mao'
  await field.trigger('input', { isComposing: true })
  field.element.value = '猫🐱粮'
  await field.trigger('compositionend')
  expect([field.element.value, bar.emitted('input')]).toEqual(['猫粮', [['猫🐱粮']]])
  await bar.get('.go').trigger('click')
  expect(bar.emitted('search')).toEqual([[{ keyword: '猫粮' }]])
  await bar.get('[aria-label=清空]').trigger('click')
  expect([field.element.value, bar.emitted('input')?.at(-1)]).toEqual(['', ['']])
})

test('a search takes a word that the keyboard has not finished', async () => {
  const global = { provide: { [PAGE as symbol]: { listeners: new Map() } } }
  for (const search of [mount(SearchBar, { global }), mount(SearchInput)]) {
    const field = search.get('input')
    field.element.value = 'mao'
    await field.trigger('input', { isComposing: true })
    await field.trigger('blur')
    // the tap that has closed the keyboard may be at a suggestion, which must stay where it is
    expect(search.emitted('input')).toBeUndefined()
    await search.trigger('submit')
    expect(JSON.stringify(search.emitted('search'))).toContain('mao')
  }
})

test('the clear mark empties a search field and tells so, without searching', async () => {
  const search = mount(SearchInput, { props: { value: '猫砂' } })
  await search.get('[aria-label=清空]').trigger('click')
  expect(search.get('input').element.value).toBe('')
  expect(search.emitted()).toMatchObject({ input: [['']] })
  expect(search.emitted('search')).toBeUndefined()
  expect(search.find('[aria-label=清空]').exists()).toBe(false)
})
