import type { LocalCartLine, LocalPromotion } from '@/store/types'
import { fen2yuan, formatAmount, kvSub, yuan2fen } from '@/utils/money'
import type { Id } from '@/utils/wire'
import { knownOffers } from './offers'

export interface Reduction {
  reachMoney: Id
  reduceMoney: Id
}

/** What the user has to buy for the shop's next full reduction, or else the one that they have reached. */
export function reductionHint(
  promotions: LocalPromotion[] | null | undefined,
  lines: LocalCartLine[],
  reached: Reduction[] | null | undefined,
) {
  // goods that were taken off the shelf cannot be ordered
  const counting = lines.filter(
    ({ isInvalid, promotion }) => isInvalid !== 0 && promotion?.some(({ type }) => type === 1),
  )
  const sum = fen2yuan(counting.reduce((total, { price, num }) => total + yuan2fen(price) * num, 0))
  const next = knownOffers(promotions).find(({ type, reach_money }) => type === 1 && Number(reach_money) > sum)
  if (next) return `再买${formatAmount(kvSub(next.reach_money, sum))}元减免${next.reduce_money}元`
  const [first] = reached ?? []
  return first ? `已满${first.reachMoney}元减免${first.reduceMoney}元` : ''
}
