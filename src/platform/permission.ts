import { Capacitor } from '@capacitor/core'
import { browserPermission, getLocation, isLocationRefusal } from './location'
import { openLayer } from './standIns/layers'
import { heldPermissions, holdPermission, sandboxed } from './standIns/sandboxed'

/** What the app may do, by scope: true, false once refused, nothing while it was never asked for. */
export type AuthSetting = Record<string, boolean | undefined>

export const scopes = ['scope.userLocation', 'scope.camera', 'scope.writePhotosAlbum'] as const

const stateOf = (state: string) => (state === 'prompt' ? undefined : state === 'granted' || state === 'limited')

/** Asks the phone about a scope, and with `ask` the user, too. */
async function phonePermission(scope: string, ask = false) {
  try {
    if (scope === 'scope.userLocation') {
      const { Geolocation } = await import('@capacitor/geolocation')
      return stateOf((await (ask ? Geolocation.requestPermissions() : Geolocation.checkPermissions())).location)
    }
    const { Camera } = await import('@capacitor/camera')
    const kind = scope === 'scope.camera' ? 'camera' : 'photos'
    return stateOf((await (ask ? Camera.requestPermissions({ permissions: [kind] }) : Camera.checkPermissions()))[kind])
  } catch {
    // the phone's location service is off, which is not a refusal
    return undefined
  }
}

export async function getSetting(): Promise<{ authSetting: AuthSetting }> {
  if (sandboxed()) return { authSetting: heldPermissions() }
  // a browser asks by itself before it uses the camera, and saves files without a permission
  if (!Capacitor.isNativePlatform()) return { authSetting: { 'scope.userLocation': await browserPermission() } }
  const states = await Promise.all(scopes.map(async scope => [scope, await phonePermission(scope)]))
  return { authSetting: Object.fromEntries(states) }
}

/** Asks the user for a permission, unless they have answered before. Answers whether the app has it. */
export async function authorize(scope: string): Promise<boolean> {
  if (sandboxed()) {
    if (heldPermissions()[scope] === undefined) holdPermission(scope, true)
    return heldPermissions()[scope]!
  }
  if (Capacitor.isNativePlatform()) return (await phonePermission(scope, true)) === true
  if (scope !== 'scope.userLocation') return true
  return getLocation().then(
    () => true,
    error => !isLocationRefusal(error),
  )
}

/** Opens the app's permission settings; answers with what they are when the user comes back. */
export async function openSetting() {
  await openLayer(() => import('./standIns/PermissionPage.vue'), {}, { otherApp: true })
  return getSetting()
}

/** Opens the phone's own settings: this app's, or where the phone has no way there, those of all apps. */
export async function openPhoneSettings() {
  const { AppLauncher } = await import('@capacitor/app-launcher')
  const url = Capacitor.getPlatform() === 'ios' ? 'app-settings:' : 'android.settings.APPLICATION_SETTINGS'
  await AppLauncher.openUrl({ url })
}
