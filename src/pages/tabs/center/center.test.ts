import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { PAGE } from '@/platform/pageEvents'
import { type Page, raise } from '@/platform/pages'
import { useRootStore } from '@/store'
import { fakeServices, offline, restart } from '@/store/fakeServices'
import { $api } from '@/utils/api'
import { equityPages } from './equities'
import { bigNumberFormatter, sheetsFormatter } from './figures'
import { useWealth } from './wealth'

test.each([
  [undefined, '–'],
  [0, '0'],
  ['9999.50', '9999.50'],
  [12345.6, '1w+'],
  [1234567, '123w+'],
  ['12345678.00', '富豪'],
])('the figure %s shows as %s', (figure, text) => expect(bigNumberFormatter(figure)).toBe(text))

test('a hundred sheets are too many to count', () =>
  expect([99, 100, NaN].map(sheetsFormatter)).toEqual(['99', '99+', '–']))

test('the equities of the user’s level come two by two, with the pictures of that level', () => {
  const asList = JSON.stringify([
    { level_id: -1, icon: 'grey' },
    { level_id: 2, icon: 'gold' },
  ])
  const asMap = JSON.stringify({ 1: { icon: 'bronze' }, 2: { icon: 'silver' } })
  const icons = [asList, asMap, '[{"level_id":1,"icon":"x"}]', 'no json', undefined]
  const granted = icons.map((icon, index) => ({ equity_name: String(index), is_select: 1, icon }))
  const other = { equity_name: 'other', is_select: 0, icon: asList }
  const pages = equityPages({ level_id: 2, data: { 2: { equity_list: [other, ...granted] } } })
  const shown = pages?.map(page => page.map(({ equity_name, icon }) => equity_name + icon))
  expect(shown).toEqual([['0gold', '1silver'], ['2', '3'], ['4']])
  expect(equityPages({ level_id: 7, data: {} })).toBeUndefined()
})

const vouchers = `${$api.getMyVoucher}&page=11`
let services: ReturnType<typeof fakeServices>
const page = { phase: 'shown', listeners: new Map() } as unknown as Page
const signIn = (name: string) =>
  useRootStore().USER_LOGIN({ userId: name, token: name, wechatMobile: name, userName: name })

function openPanel() {
  let wealth!: ReturnType<typeof useWealth>
  const Panel = { setup: () => ((wealth = useWealth()), () => null) }
  mount(Panel, { global: { provide: { [PAGE as symbol]: page } } })
  return wealth.wealthDetail
}

beforeEach(() => {
  localStorage.clear()
  services = fakeServices({
    [$api.getPoints]: { code: 200, integral: 12 },
    [$api.getCardBalance]: { code: 200, data: { balance: '30.50' } },
    [vouchers]: { code: 200, datas: { voucher_count: '60' } },
    [$api.getCouponList]: { code: 0, data: { total: 45 } },
    [$api.getServiceCardListApi]: { success: true, result: { result: [{}, {}] } },
  })
  restart()
})

const all = { points: 12, balance: 30.5, productCoupon: 60, shopCoupon: 45, serviceCard: 2 }

test('each counter lives by itself: a failed or broken answer leaves it as it was', async () => {
  signIn('anna')
  const wealth = openPanel()
  await vi.waitFor(() => expect(wealth).toEqual(all))

  Object.assign(services.answers, {
    [$api.getPoints]: offline,
    [$api.getCouponList]: { code: 0 },
    [vouchers]: { code: 200, datas: {} },
    [$api.getServiceCardListApi]: { success: true, result: null },
    [$api.getCardBalance]: { code: 200, data: { balance: 8 } },
  })
  raise(page, 'show')
  await vi.waitFor(() => expect(wealth).toEqual({ ...all, balance: 8, productCoupon: 0 }))
})

test('nobody sees what the user before them owned', async () => {
  let answer: ((reply: object) => void) | undefined
  services.answers[$api.getPoints] = () => new Promise(resolve => (answer = resolve))
  signIn('anna')
  const wealth = openPanel()
  await vi.waitFor(() => expect(wealth).toEqual({ ...all, points: undefined }))

  const late = answer
  useRootStore().USER_EXIT()
  await vi.waitFor(() => expect(new Set(Object.values(wealth))).toEqual(new Set([0])))
  services.answers[$api.getPoints] = { code: 200, integral: 3 }
  signIn('ben')
  await vi.waitFor(() => expect(wealth).toEqual({ ...all, points: 3 }))
  late?.({ code: 200, integral: 999 })
  await flushPromises()
  expect(wealth.points).toBe(3)
})
