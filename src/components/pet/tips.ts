import type { GoodsItem } from '@/hooks/goods'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import type { Reply } from '@/utils/appRequest'
import { askForPair } from '@/utils/services/endpoint'

/* Written tips on pet care. */

export interface PetTip {
  pet_tips_id?: Id
  /** in lists */
  name?: string
  pic?: string
  /** of the tip itself */
  title?: string
  content?: string
  tags?: { tagValues: string }[] | null
  reading?: number
}

export const getPetTipsDetails = askForPair<Reply<PetTip | null>>('pet', 'get', $api.getPetTipsDetails)
export const setPetTipsReading = askForPair('pet', 'post', $api.setPetTipsReading, { hideError: true })

export type TipList = Omit<Reply, 'details'> & { details?: PetTip[] | null }
export const getRecommendTips = askForPair<TipList>('pet', 'get', $api.getRecommendTips)

/** Goods that are recommended with a tip; prices are fen. */
export interface RecommendGoods extends GoodsItem {
  new_people_price?: number
  pre_sale_price?: number
}
export type RecommendList = Omit<Reply, 'details'> & { details?: RecommendGoods[] | null }
export const getRecommendTipsDetails = askForPair<RecommendList>('pet', 'get', $api.getRecommendTipsDetails)

const NO_PRICE_PROMOTION = 7
const PRESALE = 11

/** What the user pays for recommended goods, in fen. */
export function recommendPrice(goods: RecommendGoods, isNewPerson: boolean) {
  const { new_people_price = 0, pre_sale_price = 0, market_price = 0 } = goods
  const promotion = Number(goods.goods_promotion_type)
  if (isNewPerson && new_people_price > 0) return new_people_price
  if (promotion > 0 && promotion !== NO_PRICE_PROMOTION) return Number(goods.goods_promotion_price)
  return pre_sale_price > 0 ? pre_sale_price : Number(market_price)
}

/** Recommended goods as the goods card takes them: with the one price that this user pays, or none where it is not known. */
export function recommendedCard(goods: RecommendGoods, isNewPerson: boolean): GoodsItem {
  const promotion = Number(goods.goods_promotion_type)
  const presale = promotion === PRESALE ? { mark: '预售', priceName: '预售价' } : undefined
  const quickMark = [1, 4].includes(Number(goods.data_type)) ? '1小时达' : undefined
  const hasNewPersonPrice = isNewPerson && Number(goods.new_people_price) > 0
  return {
    ...goods,
    market_price: recommendPrice(goods, isNewPerson) || undefined,
    goods_promotion_type: 0,
    // members pay no less than others in a promotion
    member_price_1: promotion > 0 ? undefined : goods.member_price_1,
    mark: presale?.mark ?? quickMark,
    priceName: hasNewPersonPrice ? '新人价' : presale?.priceName,
  }
}
