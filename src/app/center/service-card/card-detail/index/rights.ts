import type { Id } from '@/utils/wire'

/** What a card entitles to; each list may be missing. */
export interface ServiceCardDetail {
  batchDetailInfos?: { categoryDetailName: string; purchaseTimes: Id; leftTimes: Id; batchDetailCode: string }[] | null
  /** `discount` is a part of 1 */
  cardsCategoryDiscounts?: { productTypeName: string; discount: Id }[] | null
  /** `couponValue` is yuan */
  cardsCategoryCoupons?: { templateName: string; givingChannel?: string; putAmount: Id; couponValue: Id }[] | null
  /** `refundPrice` is yuan */
  cardsCategoryPresents?: { productName: string; refundPrice: Id }[] | null
  cardsCategoryMembershipServers?: { serviceName: string; introduction?: string }[] | null
}

export const hasRights = (detail: ServiceCardDetail) => Object.values(detail).some(list => list?.length)
