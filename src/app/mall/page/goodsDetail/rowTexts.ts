import { plainText } from '@/domain/goods/goodsTexts'
import type { GiftEntry, GoodsDetailAnswer, GoodsInfo, Relevance } from '@/domain/goods/mallGoods'
import type { PeriodChoice } from '@/domain/goods/offers'
import { initialChoice } from '@/domain/goods/skuKey'
import { isDiscounted } from './offer'

/* The texts of the rows under the price. */

/** The names of what is chosen, one for each option. */
export function chosenNames(info: GoodsInfo): string[] {
  const related = info.relevance as Relevance | undefined
  if (related?.spec_value?.length) {
    const own = related.spec_value.find(({ goods_id }) => String(goods_id) === String(info.goods_id))
    return [(related.spec_name && own?.goods_spec) || '默认']
  }
  const names = (info.goods_spec ?? {}) as Record<string, string>
  const chosen = Object.values(initialChoice(info)).map(value => plainText(names[value ?? '']) || '默认')
  return chosen.length ? chosen : ['默认']
}

export interface Gifts {
  list: GiftEntry[]
  /** pieces to buy for them */
  from?: number
}
export function giftsOf({ gift_array, insurance_infos }: GoodsDetailAnswer): Gifts {
  const { gift_list, manjiansong_info } = (insurance_infos ?? {}) as {
    gift_list?: GiftEntry[]
    manjiansong_info?: { coupon_number?: unknown }
  }
  return {
    list: [...(gift_array ?? []), ...(gift_list ?? [])],
    from: Number(manjiansong_info?.coupon_number) || undefined,
  }
}

/** Whether the user, who holds a health card, gets a discount on top of the member price. */
const forMembers = ({ promotion_type, is_member_price, is_vip_discount }: GoodsInfo) =>
  promotion_type === 'member' && !!Number(is_member_price) && !!Number(is_vip_discount)

export function discountTags(info: GoodsInfo, gifts: Gifts, { periodActive, periodType }: PeriodChoice): string[] {
  const single = !periodActive || periodType === 1
  const tags = [isDiscounted(info) && '限时折扣', gifts.list.length > 0 && '有赠品'].filter(tag => tag !== false)
  if (single && tags.length) return tags
  return forMembers(info) && Number(info.xianshi_price) ? ['限时优惠'] : []
}

/** How long and for how many pieces a discount holds, and what the goods cost then. */
export function discountTerms(info: GoodsInfo) {
  if (!(Number(info.xianshi_price) > 0)) return undefined
  const { max_limit, promotion_price } = info
  const members = forMembers(info)
  return {
    tag: members ? '限时优惠' : '限时折扣',
    text:
      Number(max_limit) > 0
        ? `活动期间前 ${max_limit} 件享受优惠价 ${promotion_price} 元，超出后恢复${members ? '会员折扣价' : '原价'}`
        : `活动期间享受优惠价 ${promotion_price} 元，活动结束后恢复折扣`,
  }
}
