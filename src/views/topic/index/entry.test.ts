import { expect, it } from 'vitest'
import { readEntry, spreadingAt } from './entry'

const dis_id = '3'
it.each([
  [
    'a link',
    { id: '12', dis_id, dis_type: '2' },
    { id: '12', dis_id, dis_type: '2' },
    { id: '12', dis_id, dis_type: '2' },
  ],
  ['a card of a friend', { scene: 'p%263%2612%2677' }, { id: '12', dis_id, userid: '77' }, { dis_id }],
  ['a code of a live room', { scene: 'l&3&12&9' }, { id: '12', dis_id, roomid: '9' }, { dis_id }],
  ['a code with names', { scene: 'id%3D12%26dis_id%3D3' }, { id: '12', dis_id }, {}],
  ['a broken code', { scene: '%E0%A4%A' }, {}, {}],
])('reads %s', (_, query, entry, credit) => expect(readEntry(query)).toEqual({ entry, credit }))

it('finds out how a topic was spread from the place in WeChat', () =>
  expect([1047, 1089, 1001].map(spreadingAt)).toEqual([2, 1, undefined]))
