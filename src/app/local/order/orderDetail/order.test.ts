/*
 * Checks the order of the steps and the reading of the rider's position. Zero coordinates and an
 * empty text, which JSON.parse rejects, both give undefined.
 */
import { expect, it } from 'vitest'
import type { LocalOrderDetail } from '@/domain/localShop/localOrders'
import { riderPlace, stepsOf } from './order'

it('tells the latest step first', () => {
  const nodes = ['下单', '调度中', '取货'].map((message, index) => ({
    message,
    createTime: `2026-05-06 10:0${index >> 1}:00`,
  }))
  // The middle step 调度中 is filtered out before the list is reversed.
  expect(stepsOf({ deliveryInfo: { nodes } } as LocalOrderDetail).map(({ title }) => title)).toEqual(['取货', '下单'])
})

it.each([
  ['{"lat":22500000,"lng":114000000}', { latitude: 22.5, longitude: 114 }],
  ['{"lat":0,"lng":0}', undefined],
  ['', undefined],
])('reads where the rider is from %s', (text, place) => expect(riderPlace(text)).toEqual(place))
