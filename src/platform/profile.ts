import { Capacitor } from '@capacitor/core'
import { ChatApp, hasChatApp } from './chatApp'
import { decoratePromise, type ResultPair } from './result'
import { openLayer } from './standIns/layers'
import { sandboxed } from './standIns/sandboxed'

/** How friends see the user. */
export interface ChatProfile {
  nickName: string
  avatarUrl: string
}

/**
 * Asks the user whether their name and picture may be used, and for what. The app has no other profile than the one of
 * the signed-in user, which the caller brings along.
 */
export async function getUserProfile(request: {
  desc: string
  profile: ChatProfile
}): Promise<ResultPair<{ errMsg: string; userInfo: ChatProfile }>> {
  const { desc, profile } = request
  const allowed = await openLayer<boolean>(() => import('./standIns/ConsentSheet.vue'), {
    what: '昵称、头像',
    reason: desc,
    text: profile.nickName,
    picture: profile.avatarUrl,
  })
  if (!allowed) return [{ errMsg: 'getUserProfile:fail auth deny' }, undefined]
  return [undefined, { errMsg: 'getUserProfile:ok', userInfo: profile }]
}

/** What WeChat says about the user's phone number, to be read by the sign-in service. */
export interface PhoneNumberEvent {
  detail: { errMsg: string; encryptedData?: string; iv?: string; code?: string }
}

/** A code with which the sign-in service recognises the user of WeChat. */
export async function getLoginCode(): Promise<ResultPair<{ code: string }>> {
  if (sandboxed()) return [undefined, { code: 'sandbox' }]
  if (Capacitor.isNativePlatform() && (await hasChatApp())) return decoratePromise(ChatApp.login())
  return [{ errMsg: 'login:fail not installed' }, undefined]
}
