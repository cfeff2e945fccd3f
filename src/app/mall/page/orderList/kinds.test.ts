import { expect, it } from 'vitest'
import { chosenBy, kinds } from './kinds'

it.each([
  [{}, '实物', '全部'],
  [{ isvr: '1', orderType: 'state_new' }, '服务', '待付款'],
  [{ isvr: '2', orderType: '' }, '到家', '全部'],
  [{ isvr: '2', orderType: '25' }, '到家', '配送中'],
  // leads elsewhere, so it cannot be where the list begins
  [{ orderType: 'return_exchange' }, '实物', '全部'],
])('%j opens %s, %s', (query, label, title) => {
  const { kind, state } = chosenBy(query)
  expect([kinds[kind]!.label, kinds[kind]!.states[state]!.title]).toEqual([label, title])
})
