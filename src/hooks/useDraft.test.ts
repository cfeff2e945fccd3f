import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import type { Page } from '@/platform/pages'
import { raise } from '@/platform/pages'
import { useDraft } from './useDraft'

const screen = vi.hoisted(() => ({ page: {} as Page }))
vi.mock('@/platform/pageEvents', async load => ({
  ...(await load<typeof import('@/platform/pageEvents')>()),
  usePage: () => screen.page,
  onUnload: (listener: () => void) => screen.page.listeners.set('unload', new Set([listener])),
}))

beforeEach(() => localStorage.clear())

/** Opens a checkout; without closing it first, this is what a reload does. */
function open(order = '1', options?: { untilSent: boolean }) {
  screen.page = { route: 'app/checkout', query: { order }, listeners: new Map() } as unknown as Page
  const fields = { remark: ref(''), choice: ref({ address: 0, vouchers: [] as number[] }) }
  const { clear } = effectScope().run(() => useDraft('order', fields, options))!
  const read = () => [fields.remark.value, fields.choice.value.address, fields.choice.value.vouchers]
  return { ...fields, clear, read, close: () => raise(screen.page, 'unload') }
}

it('is there again at the same address, until it is sent or the page closes', () => {
  const first = open()
  first.remark.value = '放门口'
  first.choice.value.vouchers.push(7)
  expect(open('2').read()).toEqual(['', 0, []])
  const second = open()
  expect(second.read()).toEqual(['放门口', 0, [7]])
  second.clear()
  expect(open().read()).toEqual(['', 0, []])

  const third = open()
  third.remark.value = '放门口'
  third.close()
  expect(open().read()).toEqual(['', 0, []])

  const letter = open('1', { untilSent: true })
  letter.remark.value = '你好'
  letter.close()
  expect(open().remark.value).toBe('你好')
})

it('takes no value whose stored form is not that of the page’s own, and keeps the others', () => {
  open().remark.value = '放门口'
  const stored = localStorage.getItem('drafts')!
  const broken = ['{"address":"5","vouchers":[]}', '{"address":5}', '[]', 'null', '7']
  for (const choice of broken) {
    localStorage.setItem('drafts', stored.replace(/"choice":\{.*?\}/, `"choice":${choice}`))
    expect(open().read(), choice).toEqual(['放门口', 0, []])
  }
  for (const text of ['{', '{}', '[null, 7, {"id":"x"}]']) {
    localStorage.setItem('drafts', text)
    expect(open().read(), text).toEqual(['', 0, []])
  }
})

it('drops what was left behind: after a day, or when many others have followed', () => {
  vi.useFakeTimers()
  open('old').remark.value = '放门口'
  vi.advanceTimersByTime(25 * 60 * 60 * 1000)
  expect(open('old').remark.value).toBe('')
  for (let order = 0; order < 100; order++) open(String(order)).remark.value = '放门口'
  expect(localStorage.getItem('drafts')!.length).toBeLessThan(5000)
  expect(open('99').remark.value).toBe('放门口')
  vi.useRealTimers()
})
