import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { codeOf, field } from '@/utils/appRequest/outcomes'

/** The service answered and does not know the session, or will not end it. */
function isRefusal(reason: unknown) {
  const isFailure = field(reason, 'response') !== undefined
  return isFailure ? [401, 403].includes(codeOf(reason, 'statusCode')) : !Number.isNaN(codeOf(reason))
}

/**
 * Signs the user out and answers whether they are. A refusal keeps nobody signed in; when the service could not be
 * reached the session goes on, so the user stays and can try again.
 */
export async function signOut() {
  const root = useRootStore()
  const [error] = await decoratePromise($http.login.get($api.mallExit, { token: root.userinfo.token }))
  if (error && !isRefusal(error)) return false
  await root.logout()
  return true
}
