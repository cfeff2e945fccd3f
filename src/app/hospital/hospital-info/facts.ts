import { mainTagsFirst } from '@/domain/hospital/tags'
import { knownOffers, rateText } from '@/domain/localShop/offers'
import type { LocalPromotion } from '@/store/types'
import type { HosInfo } from '@/utils/services/hospitals'
import { hospitalKindText, namesIn } from '@/domain/hospital/hospital'
import { fenText } from '@/utils/money'

export const tagsOf = ({ tagName }: Pick<HosInfo, 'tagName'>) => mainTagsFirst(namesIn(tagName))

export const marksOf = (hospital: HosInfo) => [hospitalKindText(hospital.hospitalType), '自营'].filter(Boolean)

/** One text for each offer of a shop that takes something off. */
export function promotionTexts(promotions: LocalPromotion[] | null | undefined) {
  return knownOffers(promotions).flatMap(
    ({ type, reach_money, reduce_money, timeDiscount_type, timeDiscount_value }) => {
      const reduction = Number(reduce_money) > 0 ? `减${reduce_money}` : ''
      if (type === 1) return reduction ? `满${reach_money}${reduction}` : []
      if (type === 2)
        return timeDiscount_type === 0
          ? `${rateText(timeDiscount_value)}折起`
          : `${Number(fenText(timeDiscount_value))}元起`
      return type === 3 ? `满${reach_money}${reduction || '免运费'}` : []
    },
  )
}
