import type { GoodsVoucher } from '@/domain/goods/mallGoods'
import { kvSub } from '@/utils/money'

/** A voucher that only the visitors of a live room get. */
export interface LiveVoucher extends GoodsVoucher {
  /** "2", "3" and "5": cannot be used; "1": can be claimed once more */
  state?: string
}

const UNUSABLE = ['2', '3', '5']
const CLAIMABLE_AGAIN = '1'

export interface VoucherState {
  /** the service has blocked it */
  isDisabled: boolean
  /** the user has one */
  isHeld: boolean
  /** none left to claim */
  isGone: boolean
  /** what the button of its card does */
  action: 'use' | 'claim'
}

export function stateOf({ state, voucher_id, voucher_t_total }: LiveVoucher): VoucherState {
  const isHeld = Boolean(voucher_id)
  const isGone = Number(voucher_t_total) === 0
  const isDisabled = UNUSABLE.includes(String(state))
  return {
    isDisabled,
    isHeld,
    isGone,
    action: isHeld && (isGone || String(state) !== CLAIMABLE_AGAIN) ? 'use' : 'claim',
  }
}

/** The user can neither use nor claim the voucher. */
export const isUnavailable = ({ isDisabled, isHeld, isGone }: VoucherState) => isDisabled || (isGone && !isHeld)

/** What the goods cost with the voucher, in yuan; nothing where it does not apply. */
export function priceWith(voucher: LiveVoucher | undefined, price: string) {
  if (!voucher || isUnavailable(stateOf(voucher))) return undefined
  const { voucher_t_price, voucher_t_limit } = voucher
  const rest = kvSub(price, voucher_t_price)
  return Number(voucher_t_price) > 0 && rest >= 0 && Number(voucher_t_limit) <= Number(price) ? rest : undefined
}
