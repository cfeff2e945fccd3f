import { expect, it } from 'vitest'
import { initialTabs, kinds } from './kinds'

it.each([
  [{}, '实物', '全部'],
  [{ isvr: '1', orderType: 'state_new' }, '服务', '待付款'],
  [{ isvr: '2', orderType: '' }, '到家', '全部'],
  [{ isvr: '2', orderType: '25' }, '到家', '配送中'],
  // this tab opens another page
  [{ orderType: 'return_exchange' }, '实物', '全部'],
])('%j opens %s, %s', (query, label, title) => {
  const { kind, state } = initialTabs(query)
  expect([kinds[kind]!.label, kinds[kind]!.states[state]!.title]).toEqual([label, title])
})
