import { Capacitor } from '@capacitor/core'
import { ChatApp, hasChatApp, type MiniProgram } from './chatApp'
import { readBill } from './standIns/bill'
import { openLayer } from './standIns/layers'

/**
 * Opens a mini program in WeChat; nothing happens on a phone without it. `name` tells the user of a browser what
 * would open. Resolves when the mini program has opened; in a browser when the user is back.
 */
export async function launchMiniProgram(program: MiniProgram & { name?: string }): Promise<void> {
  const { name = '微信小程序', ...target } = program
  if (!Capacitor.isNativePlatform()) {
    const bill = await readBill(target.path ?? '')
    await openLayer(() => import('./standIns/OtherApp.vue'), { name, path: target.path, bill }, { otherApp: true })
  } else if (await hasChatApp()) {
    await ChatApp.launchMiniProgram({ type: 0, ...target }).catch((error: unknown) => console.warn(error))
  }
}
