import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { toMapCoordinates } from './coordinates'
import { getLocation, isLocationRefusal } from './location'
import { holdPermission } from './standIns/sandboxed'

const env = vi.hoisted(() => ({ VUE_APP_LOCAL_HOST: '' }))
vi.mock('../config/env', () => ({ envConfig: env }))

const phone = vi.fn<Geolocation['getCurrentPosition']>()
beforeEach(() => {
  env.VUE_APP_LOCAL_HOST = 'https://services.example'
  vi.stubGlobal('navigator', { geolocation: { getCurrentPosition: phone } })
})
afterEach(() => {
  vi.unstubAllGlobals()
  localStorage.clear()
})

test.each([
  ['Beijing', [39.915, 116.404], [39.916404, 116.410244]],
  ['Shanghai', [31.2304, 121.4737], [31.228458, 121.478223]],
  ['Taipei', [25.033, 121.5654], [25.033, 121.5654]],
  ['Singapore', [1.3521, 103.8198], [1.3521, 103.8198]],
])('%s lies on the map where the map draws it', (_, [latitude, longitude], [north, east]) => {
  const place = toMapCoordinates({ latitude: latitude!, longitude: longitude! })
  expect(place.latitude).toBeCloseTo(north!, 5)
  expect(place.longitude).toBeCloseTo(east!, 5)
})

test.each([
  [1, 'getLocation:fail auth deny', true],
  [2, 'getLocation:fail no signal', false],
  [3, 'getLocation:fail timeout', false],
])('a failure of kind %i is told as "%s"', async (code, errMsg, refused) => {
  phone.mockImplementation((_, fail) => fail?.({ code, message: 'no signal' } as GeolocationPositionError))
  const error: unknown = await getLocation().catch((reason: unknown) => reason)
  expect(error).toEqual({ errMsg })
  expect(isLocationRefusal(error)).toBe(refused)
})

test('only the sandbox knows a place for a browser without one, and it can be refused', async () => {
  env.VUE_APP_LOCAL_HOST = ''
  phone.mockImplementation((_, fail) => fail?.({ code: 2, message: '' } as GeolocationPositionError))
  const page = document.documentElement
  page.removeAttribute('data-sandbox')
  await expect(getLocation()).rejects.toEqual({ errMsg: 'getLocation:fail unavailable' })
  page.setAttribute('data-sandbox', '')
  await expect(getLocation()).resolves.toMatchObject({ latitude: 39.996 })
  holdPermission('scope.userLocation', false)
  await expect(getLocation()).rejects.toEqual({ errMsg: 'getLocation:fail auth deny' })
})
