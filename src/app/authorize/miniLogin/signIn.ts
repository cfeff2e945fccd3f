import { showToast } from '@/platform/feedback'
import type { UserInfo } from '@/store/types'
import type { Reply } from '@/utils/appRequest'
import { askRepeatable } from '@/utils/askFor'
import { getUserCreateApi, setCodeSendApi, setUserLoginApi } from '@/utils/services/account'

type AccountReply = Reply<{
  token?: string
  scrm_user_id?: string
  mobile?: string
  wechat_open_id?: string
  member_name?: string
} | null>

/** The number has no account. */
const UNKNOWN = 204

const hideError = true

/** Has a code sent to a number. Answers whether it is on its way. */
export const sendCode = async (mobile: string) =>
  Boolean(await askRepeatable(setCodeSendApi({ mobile }, { hideError })))

/**
 * Signs in with a number and the code that was sent to it; a number without an account gets one. Answers with the user
 * record, or with nothing once the user has read what is wrong or no longer wants it. Until the record is taken over
 * nothing changes for whoever is signed in.
 */
export async function signIn(userMobile: string, code: string, isWanted = () => true): Promise<UserInfo | undefined> {
  let reply = await askRepeatable(setUserLoginApi<AccountReply>({ userMobile, code }, { hideError }))
  if (!isWanted()) return undefined
  if (reply && Number(reply.code) === UNKNOWN) {
    // a session without a user serves for this one call and is not kept
    const headers = { Authorization: `Bearer ${reply.data?.token}`, open_id: undefined }
    reply = await askRepeatable(getUserCreateApi<AccountReply>({ code, userMobile }, { hideError, headers }))
  }
  if (!reply) return undefined
  const {
    scrm_user_id: userId,
    mobile: wechatMobile,
    token,
    wechat_open_id: openId = '',
    member_name,
  } = reply.data ?? {}
  if (token && wechatMobile) return { userId, wechatMobile, token, openId, member_name, syncStatus: 1 }
  showToast('登录失败，请稍后重试')
  return undefined
}
