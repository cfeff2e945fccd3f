import { expect, it } from 'vitest'
import { isUnavailable, type LiveVoucher, priceWith, stateOf } from './voucher'

const voucher = (more: Partial<LiveVoucher> = {}): LiveVoucher => ({
  voucher_t_id: 1,
  voucher_t_price: '10',
  voucher_t_limit: '50',
  voucher_t_total: 8,
  voucher_t_type: 1,
  ...more,
})
const held = { voucher_id: 7 }
const gone = { voucher_t_total: 0 }

it.each<[string, Partial<LiveVoucher>, price: number | undefined, action: string, lost: boolean]>([
  ['one to claim', {}, 89, 'claim', false],
  ['one that is held', { ...held, state: '0' }, 89, 'use', false],
  ['one that can be had again', { ...held, state: '1' }, 89, 'claim', false],
  ['the last one, held', { ...held, ...gone, state: '1' }, 89, 'use', false],
  ['one that others have taken', gone, undefined, 'claim', true],
  ['one that is blocked', { ...held, state: '3' }, undefined, 'use', true],
  ['one for dearer goods', { voucher_t_limit: '100' }, undefined, 'claim', false],
])('knows %s', (_, more, price, action, lost) => {
  const state = stateOf(voucher(more))
  expect([priceWith(voucher(more), '99.00'), state.action, isUnavailable(state)]).toEqual([price, action, lost])
})
