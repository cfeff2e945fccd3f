import { Capacitor, registerPlugin } from '@capacitor/core'

/*
 * WeChat on the same phone: it shares cards, opens mini programs, takes payments and signs users in. A phone build
 * reaches it through a plug-in named "ChatApp" with the calls of `ChatAppPlugin`: a class with `@CapacitorPlugin(name =
 * "ChatApp")` that `MainActivity` hands to `registerPlugin` (Android), a `CAPBridgedPlugin` with that `jsName` that the
 * bridge's view controller registers (iOS). Without it, or without WeChat, these services are not on offer.
 */

export interface MiniProgram {
  /** its original id; the id of the account that owns it */
  id?: string
  path?: string
  /** 0 the released version, 1 the one under test, 2 the preview */
  type?: 0 | 1 | 2
}

export interface SharedCard {
  /** 5: a card that opens a mini program */
  type: number
  title: string
  imageUrl: string
  miniProgram: MiniProgram
  /** for friends whose WeChat cannot open it */
  webUrl: string
}

export interface PaymentOrder {
  provider?: 'wxpay'
  timeStamp: string
  nonceStr: string
  package: string
  signType: string
  paySign: string
  /** set for an order that WeChat shows with its goods */
  orderInfo?: unknown
}

interface ChatAppPlugin {
  isInstalled(): Promise<{ value: boolean }>
  login(): Promise<{ code: string }>
  share(card: SharedCard): Promise<void>
  launchMiniProgram(program: MiniProgram): Promise<void>
  pay(order: PaymentOrder): Promise<void>
}

export const ChatApp = registerPlugin<ChatAppPlugin>('ChatApp')

export async function hasChatApp() {
  if (!Capacitor.isPluginAvailable('ChatApp')) return false
  return ChatApp.isInstalled().then(
    ({ value }) => value,
    () => false,
  )
}
