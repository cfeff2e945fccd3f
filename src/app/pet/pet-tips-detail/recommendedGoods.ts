import type { GoodsItem } from '@/domain/goods/listedGoods'
import { priceNow } from '@/domain/goods/listedPrices'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'

export type RecommendList = Omit<Reply, 'details'> & { details?: GoodsItem[] | null }

export const getRecommendTipsDetails = askForPair<RecommendList>('pet', 'get', $api.getRecommendTipsDetails)

const PRESALE = 11

/** Recommended goods as the goods card takes them: with the one price that this user pays, or none where it is not known. */
export function recommendedCard(goods: GoodsItem, isNewPerson: boolean): GoodsItem {
  const promotion = Number(goods.goods_promotion_type)
  const presale = promotion === PRESALE ? { mark: '预售', priceName: '预售价' } : undefined
  const quickMark = [1, 4].includes(Number(goods.data_type)) ? '1小时达' : undefined
  const hasNewPersonPrice = isNewPerson && Number(goods.new_people_price) > 0
  return {
    ...goods,
    market_price: priceNow(goods, isNewPerson) || undefined,
    goods_promotion_type: 0,
    // members pay no less than others in a promotion
    member_price_1: promotion > 0 ? undefined : goods.member_price_1,
    mark: presale?.mark ?? quickMark,
    priceName: hasNewPersonPrice ? '新人价' : presale?.priceName,
  }
}
