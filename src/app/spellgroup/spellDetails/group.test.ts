import { expect, it } from 'vitest'
import { buttonsOf, type Group, hasEnvelope, seatsOf } from './group'

const group = (more: Partial<Group>): Group => ({
  pin_order_sn: '1',
  pin_head_order_sn: '1',
  group_buy_id: 1,
  sku_id: 1,
  product_name: '猫背包',
  number: 1,
  pin_price: 100,
  status: 20,
  max_participant_number: 5,
  ...more,
})
const member = { is_add_group: 1 }

it.each<[string, Partial<Group>, string]>([
  ['a member of a running group', member, 'share'],
  ['somebody with a link to it', {}, 'join home'],
  ['a member who has yet to pay', { ...member, status: 10 }, 'order'],
  ['a member of a complete one', { ...member, status: 20, group_status: 20 }, 'order'],
  ['who has opened the envelope', { ...member, status: 30, is_coupon: 1 }, 'vouchers order'],
  ['a member of a failed one', { ...member, status: 20, group_status: 30 }, 'home'],
  ['somebody who has come too late', { status: 40 }, 'home'],
])('offers %s what they can do', (_, more, actions) => {
  expect(
    buttonsOf(group(more))
      .map(({ action }) => action)
      .join(' '),
  ).toBe(actions)
})

it('has an envelope for members once their group has ended', () => {
  const offered = { ...member, status: 30, success_coupon: '9' }
  const others = [{ status: 20 }, { is_add_group: 0 }, { is_coupon: 1 }, { success_coupon: '' }]
  expect([offered, ...others.map(more => ({ ...offered, ...more }))].map(more => hasEnvelope(group(more)))).toEqual([
    true,
    false,
    false,
    false,
    false,
  ])
})

it.each([
  [3, 5, 20, 3, 2, 0],
  [12, 20, 20, 7, 1, 8],
  [12, 12, 30, 8, 0, 4],
])('seats %i of %i members', (joined, max_participant_number, status, taken, free, more) => {
  const group_members = Array.from({ length: joined }, () => ({ portrait: '/a.png', open_name: '阿橘' }))
  const row = seatsOf(group({ max_participant_number, status, group_members }))
  const count = row.seats.filter(({ portrait }) => portrait).length
  expect([count, row.seats.length - count, row.more]).toEqual([taken, free, more])
})
