/*
 * Runs one address book through `splitByDelivery`, with an entry for each way to be listed or left
 * out.
 */
import { expect, test } from 'vitest'
import { placeKey, splitByDelivery } from './delivery'

const at = (address_id: number, area_txlng: string, area_txlat: string, isdeal = '1') => ({
  address_id,
  area_txlng,
  area_txlat,
  isdeal,
})

test('splits the address book by what the delivery service says of each place', () => {
  expect(placeKey(at(1, '113', '22.5'))).toBe('113.000000,22.500000')
  const book = [
    at(1, '116.470200', '39.984600'),
    at(2, '116.4702', '39.9846'),
    at(3, '116.66', '39.90'),
    at(4, '116.48', '39.99', '0'),
    at(5, '116.48', '0.5'),
    at(6, '117', '39'),
    at(7, '', '0.000000'),
  ]
  // Entry 4 is dropped for its `isdeal`, 6 because no answer has its key, and 7 because its empty
  // longitude counts as zero.
  const { within, outside } = splitByDelivery(book, {
    '116.470200,39.984600': true,
    '116.660000,39.900000': false,
    '116.480000,39.990000': true,
    '116.480000,0.500000': true,
    '0.000000,0.000000': false,
  })
  expect(within.map(({ address_id }) => address_id)).toEqual([1, 2])
  // Entry 5 lands here although its answer is true, as its position does not count as one.
  expect(outside.map(({ address_id }) => address_id)).toEqual([3, 5])
})
