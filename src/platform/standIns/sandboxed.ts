import { Capacitor } from '@capacitor/core'
import { envConfig } from '../../config/env'
import { getStorageSync, setStorageSync } from '../storage'

/**
 * Whether the app runs in a browser on the sandbox's data. Only then may a stand-in act in the phone's place. The server
 * that runs the sandbox marks the page, so one build also serves behind a real gateway of its own origin.
 */
export const sandboxed = () =>
  !Capacitor.isNativePlatform() &&
  !envConfig.VUE_APP_LOCAL_HOST &&
  document.documentElement.hasAttribute('data-sandbox')

/* The permissions that a phone would keep for the app. Asking for one grants it; the settings page can revoke it. */
const KEY = 'sandboxPermissions'

export const heldPermissions = () => getStorageSync<Record<string, boolean>>(KEY) ?? {}
export const holdPermission = (scope: string, granted: boolean) =>
  setStorageSync(KEY, { ...heldPermissions(), [scope]: granted })

/** The position of a browser that has none, near the sandbox's hospitals and shops. */
export const SANDBOX_PLACE = { latitude: 39.996, longitude: 116.4806, accuracy: 30 }
