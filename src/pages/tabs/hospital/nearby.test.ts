import { expect, it } from 'vitest'
import type { Position } from '@/store/types'
import { hasDoctorZone, nearbyQuery } from './nearby'
import { shownServices } from './services'

const beijing = ['39.908763', '116.397456', '北京市']

it.each<[string, Position, string[], boolean]>([
  ['nowhere', {}, beijing, false],
  [
    'in Shanghai',
    { location: { lat: 31.23, lng: 121.47 }, ad_info: { city: '上海市' } },
    ['31.23', '121.47', '上海市'],
    true,
  ],
  ['known by name only', { name: '上海市' }, beijing, true],
  ['known by address only', { address: '上海市静安区' }, beijing, true],
  [
    'in a street of that name',
    { ad_info: { city: '青岛市' }, name: '上海路' },
    [...beijing.slice(0, 2), '青岛市'],
    false,
  ],
])('looks for hospitals and zones of somebody %s', (_, position, place, isZone) => {
  const { userLatitude, userLongitude, hospitalCity } = nearbyQuery(position)
  expect([userLatitude, userLongitude, hospitalCity]).toEqual(place)
  expect(hasDoctorZone(position)).toBe(isZone)
})

it('leaves out what is paid while the switch is off', () => {
  expect([1, '2', 0, 'off'].map(value => shownServices(value).length)).toEqual([5, 5, 3, 3])
})
