import { useRootStore } from '@/store/root'
import { accepted, needsSignIn } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { codeOf, field } from '@/utils/appRequest/outcomes'
import { readReply, tellRefusal } from '@/utils/askFor'

const SESSION_OVER = 4003

/** The service no longer knows the session; this one says so by another field than the rest. */
const isSessionOver = (reason: unknown) =>
  needsSignIn(reason) || [reason, field(reason, 'data')].some(body => codeOf(body) === SESSION_OVER)

/**
 * Signs the user out and answers whether they are. If the service refuses or cannot be reached, the session goes on, so
 * the user stays, reads why and can try again.
 */
export async function signOut() {
  const root = useRootStore()
  const call = $http.login.get($api.mallExit, { token: root.userinfo.token }, { hideError: true })
  const [reason] = await readReply(call, accepted)
  if (reason && !isSessionOver(reason)) {
    tellRefusal(reason)
    return false
  }
  await root.logout()
  return true
}
