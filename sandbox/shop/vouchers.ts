import { newId, time } from '../core/state'
import type { User } from '../data/users'
import { isOver, type VoucherKind, vouchers, vouchersOf } from '../data/vouchers'
import { isNewcomer } from './prices'

/** Has or had a voucher of this kind, which each user can claim once. */
export const hasClaimed = ({ id }: VoucherKind, user?: User) => vouchersOf(user).some(({ kind }) => kind === id)

/** Gives a voucher as a present or a prize, also one that the user has had before. */
export function grantVoucher(kind: VoucherKind, { userId }: User) {
  const from = time()
  vouchers.push({
    id: newId(),
    kind: kind.id,
    userId,
    from: from.unix(),
    until: from.add(kind.days, 'day').unix(),
  })
}

/** Claims a voucher for a user; returns the reason if that is not possible. */
export function claimVoucher(kind: VoucherKind | undefined, user: User): string | undefined {
  if (!kind || isOver(kind)) return '优惠券已失效'
  if (hasClaimed(kind, user)) return '您已领取过该优惠券'
  if (kind.newcomer && !isNewcomer(user)) return '仅限新用户领取'
  if (kind.left < 1) return '优惠券已抢光'
  kind.left--
  grantVoucher(kind, user)
}
