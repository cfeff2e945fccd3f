import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import { type Page, pressBack, raise } from '@/platform/pages'
import { back, push } from '@/utils/router'
import Dialog from './Dialog.vue'
import KvPopup from './KvPopup.vue'
import NavHeader from './NavHeader.vue'

const stack = vi.hoisted(() => [] as object[])
vi.mock('@/platform/pages', async original => ({ ...(await original<object>()), currentPages: () => stack }))
vi.mock('@/utils/router', async original => ({ ...(await original<object>()), push: vi.fn(), back: vi.fn() }))

const newPage = (fields: Partial<Page> = {}) =>
  ({ route: 'app/mall/page/goodsDetail', phase: 'shown', listeners: new Map(), ...fields }) as Page
const on = (page: Page) => ({ provide: { [PAGE as symbol]: page } })

beforeEach(() => {
  setActivePinia(createPinia())
  vi.clearAllMocks()
})

const home = { path: '/pages/tabs/index', isTab: true }

test.each([
  { name: 'goes back', depth: 2, tap: '返回', goes: [back], raises: ['click'] },
  { name: 'asks its page first', depth: 2, props: { customBack: true }, tap: '返回', raises: ['customBackClick'] },
  { name: 'has a home mark', depth: 2, props: { homeBar: true }, tap: '首页', goes: [push, home] },
  { name: 'leads home from the only page', depth: 1, tap: '返回首页', goes: [push, home] },
  { name: 'leads home from a first tab', depth: 1, tab: 3, tap: '返回', goes: [push, home], raises: ['click'] },
])('the navigation bar $name', async ({ depth, tab, props, tap, goes: [move, ...to] = [], raises = [] }) => {
  const page = newPage({ tab })
  stack.splice(0, stack.length, ...(depth > 1 ? [newPage(), page] : [page]))
  const bar = mount(NavHeader, { props, global: on(page) })
  const buttons = bar.findAll('.left button')
  await buttons.find(button => [button.text(), button.attributes('aria-label')].includes(tap))!.trigger('click')
  for (const call of [push, back]) expect(vi.mocked(call).mock.calls).toEqual(call === move ? [to] : [])
  expect(Object.keys(bar.emitted())).toEqual(raises)
})

test('the back function of a page takes the place of going back', async () => {
  const page = newPage()
  stack.splice(0, stack.length, newPage(), page)
  const backFun = vi.fn()
  const bar = mount(NavHeader, { props: { backFun, backType: 'pay' }, global: on(page) })
  await bar.get('[aria-label=返回]').trigger('click')
  expect(backFun.mock.calls).toEqual([['pay']])
  expect(back).not.toHaveBeenCalled()
})

test('the back key closes the sheets of the visible page, the last one first, and then the page moves again', async () => {
  const page = newPage()
  const [first, second] = [1, 2].map(() => mount(KvPopup, { props: { show: true }, global: on(page) }))
  const open = () => [first, second].map(sheet => !sheet!.emitted('update:show'))
  expect(page.scrollLocked).toBe(true)

  // a page above has the key for itself
  page.phase = 'covered'
  raise(page, 'hide')
  expect(pressBack()).toBe(false)
  page.phase = 'shown'
  raise(page, 'show')

  expect(pressBack()).toBe(true)
  await first!.setProps({ show: open()[0] })
  await second!.setProps({ show: open()[1] })
  expect([open(), page.scrollLocked]).toEqual([[true, false], true])
  first!.unmount()
  expect([page.scrollLocked, pressBack()]).toEqual([false, false])
})

test.each([
  { name: 'closes it', after: 400, closes: [[false]] },
  { name: 'with the second tap of a double tap leaves it open', after: 100 },
  { name: 'leaves it open where it must be answered', after: 400, maskClose: false },
])('a tap beside a sheet $name', async ({ after, closes, maskClose = true }) => {
  vi.useFakeTimers()
  const sheet = mount(KvPopup, { props: { show: true, maskClose, label: '选择规格' }, global: on(newPage()) })
  vi.advanceTimersByTime(after)
  // the shade is no button for a screen reader, which has the close mark and the Escape key
  await sheet.get('.van-overlay:not([role])').trigger('click')
  vi.useRealTimers()
  expect(sheet.emitted('update:show')).toEqual(closes)
  expect(sheet.get('[role=dialog]').attributes('aria-label')).toBe('选择规格')
})

test('a dialog keeps what earlier calls set, and a handler closes it or not', async () => {
  const dialog = mount(Dialog, { global: on(newPage()) })
  const { open, close } = dialog.vm as unknown as InstanceType<typeof Dialog>
  const shown = () => dialog.findComponent(KvPopup).props('show')
  const confirm = () => dialog.get('.confirm').trigger('click')

  const confirmHandler = vi.fn()
  open({ title: '活动规则', content: '每天一次', confirmHandler })
  await flushPromises()
  await confirm()
  expect([confirmHandler.mock.calls.length, shown()]).toEqual([1, true])

  open({ content: '<b>明天</b>再来', title: undefined, confirmHandler: close })
  await flushPromises()
  expect(dialog.get('h2').text()).toBe('活动规则')
  await confirm()
  expect(shown()).toBe(false)
})
