import { computed, shallowReactive } from 'vue'
import type { WelfareCoupon } from '@/domain/member/welfare'
import { oneAtATimeEach } from '@/hooks/guards'
import { showToast } from '@/platform/feedback'
import type { Id } from '@/utils/wire'
import { quietly } from '@/utils/appRequest'
import { askFor } from '@/utils/askFor'
import { equityReceive } from '@/utils/services/vip'

/** A claim takes at least this long, in ms, so that a double tap does not hit the button that replaces the first. */
const DOUBLE_TAP = 400

/** The status of a coupon that the user has. */
export const CLAIMED = 2

/**
 * Claims coupons of a list, each once, however often the user taps. After each try `renew` loads the list anew; until it
 * comes, `coupons` shows an accepted coupon as claimed.
 */
export function useClaim(
  list: () => WelfareCoupon[],
  work: (coupon: WelfareCoupon) => Promise<boolean>,
  renew: () => void,
) {
  const accepted = shallowReactive(new Set<WelfareCoupon>())
  const coupons = computed(() => list().map(coupon => (accepted.has(coupon) ? { ...coupon, status: CLAIMED } : coupon)))
  const idOf = ({ coupon_id }: WelfareCoupon) => coupon_id
  async function send(coupon: WelfareCoupon) {
    const [isAccepted] = await Promise.all([work(coupon), new Promise(resolve => setTimeout(resolve, DOUBLE_TAP))])
    if (isAccepted) accepted.add(coupon)
    renew()
  }
  // it takes longer than a double tap as it is
  const claim = oneAtATimeEach(idOf, send, 0)
  return { coupons, claim }
}

/** Sends a claim and shows its result; true if the service accepted it. */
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
