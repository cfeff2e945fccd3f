import { showToast } from '@/platform/feedback'
import { currentPage, type Page } from '@/platform/pages'
import type { ResultPair } from '@/platform/result'
import type { Id } from '@/utils/wire'
import type { Reply } from '@/utils/appRequest'
import { codeOf } from '@/utils/appRequest/outcomes'
import { accepted } from '@/utils/accepted'
import { MAY_BE_DONE, readReply, sessionEnded, tellRefusal } from '@/utils/askFor'
import { askToSignIn, checkLogin } from '@/utils/login'
import { push } from '@/utils/router'
import { getIntegralDetailApi } from '@/utils/services/member'

/** A collectible as its pages show it. */
export interface CollectibleSeries {
  series_id: Id
  name?: string
  image_url?: string
  desc?: string
  /** below 0 not for this user, 0 can be claimed, 1 claimed, 2 none left today */
  flag?: number
}

export const CLAIMED = 1
const GONE = 2
const NO_IDENTITY = 401

export const quiet = { hideError: true }

export const openMyCollectibles = async () => (await askToSignIn()) && push('/app/activity/nft/my')

/** The text of a button that claims. For signed-out users the service's flag says nothing. */
export function claimText(flag: number | undefined, isLogin: boolean, claimed = '去查看 ›') {
  if (isLogin && flag === GONE) return '今日已领完'
  return isLogin && flag === CLAIMED ? claimed : '立即领取'
}
export const isGone = (flag: number | undefined, isLogin: boolean) => isLogin && flag === GONE

interface Claim {
  flag?: number
  /** shows what was claimed before */
  view: () => unknown
  claim: () => Promise<ResultPair<Reply<unknown>>>
  /** shows a success, with what the service says */
  done: (data: unknown) => unknown
  /** loads what holds after the claim, also after one whose answer was lost */
  reload: () => unknown
}

/**
 * Opens the identity check. The collectibles' service refuses users without one in the same way as ended sessions, so
 * another service is asked first whether the session still holds.
 */
async function openIdentityCheck(page: Page | undefined) {
  const [reason] = await readReply(getIntegralDetailApi({}, quiet))
  if (currentPage() === page && !sessionEnded(reason)) push('/app/activity/nft/login')
}

/** Claims for a signed-in user, who has to pass the identity check once before the first claim. */
export async function claimOnce({ flag = 0, view, claim, done, reload }: Claim) {
  if (!checkLogin() || flag === GONE) return
  if (flag === CLAIMED) return view()
  if (flag < 0) return showToast('未满足领取要求，请查看活动须知')
  const page = currentPage()
  const [error, reply] = await readReply(claim(), accepted)
  if (codeOf(error) === NO_IDENTITY) return openIdentityCheck(page)
  if (error) tellRefusal(error, MAY_BE_DONE)
  else done(reply.data)
  return reload()
}
