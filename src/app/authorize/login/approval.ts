import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http, type GatewayReply } from '@/utils/appRequest'
import { askForOutcome, askQuietly, askRepeatable } from '@/utils/askFor'

/** What the waiting device is told: the request was opened, approved or refused. */
type Decision = 'ing' | 'success' | 'refuse'

const quiet = { hideError: true }
const push = (sid: string, message: { type: Decision }) =>
  $http.local.post($api.setPushMessage, { sid, body: JSON.stringify(message) }, quiet)

/** These messages do not say who the user is; only an approval does. */
export const notifyDevice = (sid: string, type: Exclude<Decision, 'success'>) => askQuietly(push(sid, { type }))

/**
 * Signs the device in as the user, who reads why if that fails. `begin` is called right before nothing can stop it any
 * more, and answers whether the user still wants it.
 */
export async function approve(sid: string, begin: () => boolean) {
  const { userId, userName, wechatMobile: userMobile } = useRootStore().userinfo
  const mall = useMallStore()
  if (!mall.user.key) await mall.initMallUser()
  const code = await askRepeatable($http.post<GatewayReply<string>>($api.getSdUserCode, { userId }, quiet))
  if (!code || !begin()) return undefined
  const message = { userId, userName, userMobile, key: mall.user.key, userCode: code.result, type: 'success' as const }
  return askForOutcome(push(sid, message), '网络不稳定，对方设备可能已经登录，请先核对')
}
