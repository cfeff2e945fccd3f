import { useMallStore } from '@/store/mall'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http, type GatewayReply } from '@/utils/appRequest'
import { askRepeatable, askQuietly } from '@/utils/askFor'

/** What the waiting device is told: the request was opened, approved or refused. */
type Decision = 'ing' | 'success' | 'refuse'

const quiet = { hideError: true }
const push = (sid: string, message: { type: Decision }) =>
  $http.local.post($api.setPushMessage, { sid, body: JSON.stringify(message) }, quiet)

/** These messages do not say who the user is; only an approval does. */
export const notifyDevice = (sid: string, type: Exclude<Decision, 'success'>) => askQuietly(push(sid, { type }))

/** Signs the device in as the user, if they still want it then. Answers whether that worked; if not, they have read why. */
export async function approve(sid: string, isWanted: () => boolean) {
  const { userId, userName, wechatMobile: userMobile } = useRootStore().userinfo
  const mall = useMallStore()
  if (!mall.user.key) await mall.initMallUser()
  const code = await askRepeatable($http.post<GatewayReply<string>>($api.getSdUserCode, { userId }, quiet))
  if (!code || !isWanted()) return false
  const message = { userId, userName, userMobile, key: mall.user.key, userCode: code.result, type: 'success' as const }
  return Boolean(await askRepeatable(push(sid, message)))
}
