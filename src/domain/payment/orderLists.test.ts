import { beforeEach, expect, it, vi } from 'vitest'
import { back, replace } from '@/utils/router'
import { leaveSettled, leaveToOrders, leaveUnpaid } from './orderLists'

const below = vi.hoisted(() => ({ route: '' }))
vi.mock('@/platform/pages', async original => ({ ...(await original<object>()), pageBelow: () => below }))
vi.mock('@/utils/router', async original => ({ ...(await original<object>()), back: vi.fn(), replace: vi.fn() }))
beforeEach(() => void vi.clearAllMocks())

const LIST = 'app/mall/page/orderList'
const ORDER = 'app/mall/page/orderDetailVr'
const GROUPS = 'app/spellgroup/spellList'

it.each([
  ['the back button leads to the page of the order', leaveToOrders, ORDER, 'back'],
  ['a payment given up does not, since that may be an earlier order', leaveUnpaid, ORDER, 'list'],
  ['an unpaid order stands in the list as before', leaveUnpaid, LIST, 'back'],
  ['a paid one may have left the tab that shows', leaveSettled, LIST, 'list'],
  ['but not the list of groups', leaveSettled, GROUPS, 'back'],
  ['from anywhere else the list opens', leaveToOrders, 'app/mall/page/goodsDetail', 'list'],
])('%s', (_, leave, route, way) => {
  below.route = route
  leave({ pageType: 'mallVr' })
  expect(vi.mocked(back).mock.calls).toEqual(way === 'back' ? [[]] : [])
  expect(vi.mocked(replace).mock.calls).toEqual(way === 'list' ? [[`/${LIST}?isvr=1`]] : [])
})
