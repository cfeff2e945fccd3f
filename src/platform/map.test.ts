import { beforeEach, expect, test, vi } from 'vitest'
import { listCities, reverseGeocode, searchPlaces } from './map'

const request = vi.fn<typeof fetch>()
beforeEach(() => void vi.stubGlobal('fetch', request))

const point = { latitude: '39.996', longitude: 116.48 }

test('asks for the places around a point and hands over what the service found', async () => {
  const result = { address: '北京市朝阳区', pois: [] }
  request.mockResolvedValue(Response.json({ status: 0, message: 'query ok', result }))
  expect(await reverseGeocode(point, { places: true })).toEqual([undefined, result])
  const { pathname, searchParams } = new URL(String(request.mock.calls[0]![0]), 'http://app')
  expect([pathname, searchParams.get('location'), searchParams.get('get_poi')]).toEqual([
    '/ws/geocoder/v1/',
    '39.996,116.48',
    '1',
  ])
})

test.each([
  [
    'a refusal',
    () => Response.json({ status: 120, message: '请求过于频繁' }),
    { status: 120, message: '请求过于频繁' },
  ],
  ['a web page in place of an answer', () => new Response('<!doctype html>'), { message: '地图服务暂不可用' }],
  [
    'a gateway without the service',
    () => Response.json({ status: 0 }, { status: 502 }),
    { message: '地图服务暂不可用' },
  ],
  [
    'an answer without contents',
    () => Response.json({ status: 0, message: 'query ok' }),
    { message: '地图服务暂不可用' },
  ],
])('%s is a failure', async (_, answer, failure) => {
  request.mockImplementation(async () => answer())
  for (const ask of [() => reverseGeocode(point), () => searchPlaces({ keyword: '医院', location: point }), listCities])
    expect(await ask()).toEqual([expect.objectContaining(failure), undefined])
})

test('a point without coordinates is never asked about', async () => {
  request.mockReset()
  expect((await reverseGeocode({ lat: '', lng: '' }))[0]).toBeDefined()
  expect(request).not.toHaveBeenCalled()
})

test('a service that never answers is given up, also where the phone ignores that the call was aborted', async () => {
  vi.useFakeTimers()
  request.mockReturnValue(new Promise(() => {}))
  const answer = reverseGeocode(point)
  await vi.advanceTimersByTimeAsync(10_000)
  vi.useRealTimers()
  expect(await answer).toEqual([{ message: '地图服务连接失败' }, undefined])
})
