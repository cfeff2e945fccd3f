import { Capacitor } from '@capacitor/core'
import { toMapCoordinates } from './coordinates'
import { openLayer } from './standIns/layers'
import { heldPermissions, holdPermission, SANDBOX_PLACE, sandboxed } from './standIns/sandboxed'

/** Where the phone is, in the coordinates of the maps (gcj02). */
export interface DevicePosition {
  latitude: number
  longitude: number
  /** metres */
  accuracy: number
}
export interface LocationFailure {
  errMsg: string
}

const failure = (reason: string): LocationFailure => ({ errMsg: `getLocation:fail ${reason}` })
const REFUSED = failure('auth deny')

const refusals = ['getLocation:fail:auth denied', 'getLocation:fail auth deny', 'getLocation:fail:auth canceled']
/** Whether the user refused to be located, in contrast to a phone that failed to locate itself. */
export const isLocationRefusal = (error: unknown) =>
  refusals.includes((error as Partial<LocationFailure> | undefined)?.errMsg ?? '')

const OPTIONS = { enableHighAccuracy: true, timeout: 10000, maximumAge: 30000 }

const reading = ({ coords }: { coords: DevicePosition }): DevicePosition => ({
  latitude: coords.latitude,
  longitude: coords.longitude,
  accuracy: coords.accuracy,
})

/** Asks the browser. It asks the user first, unless they have answered before. */
function browserPosition() {
  return new Promise<DevicePosition>((resolve, reject) => {
    if (!('geolocation' in navigator)) return reject(failure('not supported'))
    navigator.geolocation.getCurrentPosition(
      position => resolve(reading(position)),
      ({ code, message }) => reject(code === 1 ? REFUSED : failure(code === 3 ? 'timeout' : message || 'unavailable')),
      OPTIONS,
    )
  })
}

/** Codes of the phone's location service. */
const phoneRefusals = ['OS-PLUG-GLOC-0003', 'OS-PLUG-GLOC-0008']
/**
 * The phone lacks the service that the plug-in uses, as most phones in China do; the web view can locate without it.
 */
const withoutService = ['OS-PLUG-GLOC-0014', 'OS-PLUG-GLOC-0015', 'OS-PLUG-GLOC-0016']

async function phonePosition() {
  const { Geolocation } = await import('@capacitor/geolocation')
  try {
    return reading(await Geolocation.getCurrentPosition(OPTIONS))
  } catch (error) {
    const { code = '', message = 'unavailable' } = error as { code?: string; message?: string }
    if (withoutService.includes(code)) return browserPosition()
    throw phoneRefusals.includes(code) ? REFUSED : failure(message)
  }
}

async function sandboxPosition() {
  if (heldPermissions()['scope.userLocation'] === false) throw REFUSED
  holdPermission('scope.userLocation', true)
  if ((await browserPermission()) !== true) return SANDBOX_PLACE
  return browserPosition().then(toMapCoordinates, () => SANDBOX_PLACE)
}

/** What the browser answers about locating: allowed, refused, or nothing yet. */
export async function browserPermission() {
  try {
    const { state } = await navigator.permissions.query({ name: 'geolocation' })
    return state === 'prompt' ? undefined : state === 'granted'
  } catch {
    return undefined
  }
}

/** Locates the phone. Rejects with `errMsg`; `isLocationRefusal` tells the user's refusal from other failures. */
export async function getLocation(): Promise<DevicePosition> {
  if (sandboxed()) return sandboxPosition()
  return toMapCoordinates(await (Capacitor.isNativePlatform() ? phonePosition() : browserPosition()))
}

/** Whether the phone's location service is switched on, with or without a permission for this app. */
export async function isLocationServiceOn() {
  if (!Capacitor.isNativePlatform()) return 'geolocation' in navigator
  const { Geolocation } = await import('@capacitor/geolocation')
  return Geolocation.checkPermissions().then(
    () => true,
    () => false,
  )
}

/** Tells the user why the app wants to know where they are, for as long as the phone is being asked. */
export function explainLocation(request: Promise<unknown>) {
  void openLayer(() => import('./standIns/LocationNote.vue'), { request })
}
