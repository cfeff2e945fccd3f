import { shallowRef } from 'vue'
import { oneAtATime } from '@/hooks/guards'
import { showToast } from '@/platform/feedback'
import type { Id } from '@/store/types'
import { quietly } from '@/utils/appRequest'
import { askFor } from '@/utils/askFor'
import { equityReceive } from '@/utils/services/vip'
import type { WelfareCoupon } from './welfare'

/** How long a claim takes at least: a second tap of the same finger must not hit what comes in the button's place. */
const DOUBLE_TAP = 400

/**
 * Claims one coupon at a time, however often the user taps. `claiming` is the one on its way; after a success it waits
 * for the new list, which `done` asks for.
 */
export function useClaim(work: (coupon: WelfareCoupon) => Promise<boolean>, done: () => void) {
  const claiming = shallowRef<WelfareCoupon>()
  const claim = oneAtATime(async (coupon: WelfareCoupon) => {
    claiming.value = coupon
    const [accepted] = await Promise.all([work(coupon), new Promise(resolve => setTimeout(resolve, DOUBLE_TAP))])
    if (accepted) done()
    else claiming.value = undefined
  }, 0)
  return { claim, claiming }
}

/** Tells the user how a claim went, also why not, and answers whether the service accepted it. */
export async function isClaimed(ask: () => Promise<unknown>) {
  const done = Boolean(await askFor(quietly(ask)))
  if (done) showToast('领取成功')
  return done
}

interface CardClaim {
  /** of the coupon */
  id?: Id
  equity_id?: Id
  /** the card that it comes with */
  order_sn: string
  /** 2 a coupon for the hospitals, 8 a discount at their counters */
  type: 2 | 8
}
export const claimFromCard = (coupon: CardClaim) => isClaimed(() => equityReceive({ sign_id: 0, ...coupon }))
