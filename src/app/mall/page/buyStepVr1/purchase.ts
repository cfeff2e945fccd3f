import { envConfig } from '@/config/env'
import type { GiftEntry } from '@/domain/goods/mallGoods'
import type { Id } from '@/utils/wire'
import type { OrderPromotion } from '@/domain/order/mallOrders'
import type { readBuyStepVr1Query } from '@/domain/order/purchase'

/* The mall's records for the checkout of a service. Amounts are yuan texts. */

export type Purchase = ReturnType<typeof readBuyStepVr1Query>

export interface ServiceGoods {
  store_name: string
  goods_image_url: string
  goods_name: string
  goods_spec?: string
  goods_price: string
  quantity: Id
  goods_total: string
  /** 1: a code that has expired unused can be refunded */
  virtual_invalid_refund?: Id
  /** gifts, among them an insurance for a pet */
  insurance_infos?: { gift_list?: GiftEntry[] | null; insurance_type?: { id?: Id } | [] } | []
  /** an insurance that needs the buyer's consent; `id` is the page of its terms */
  link_pet_insurance?: { id?: Id; title?: string } | []
}

export interface FirstStep {
  promotion?: OrderPromotion[] | null
}
export interface SecondStep {
  member_info?: { member_mobile?: string; weixin_mini_openid?: string }
  goods_info?: ServiceGoods
  first_order?: Id
}

/** What the buyer is shown before the order: the service with its price and terms. */
export interface PricedService extends Omit<SecondStep, 'goods_info'> {
  goods: ServiceGoods
  promotion: OrderPromotion[]
}

/** The mall sends an empty list in place of a missing record. */
const recordOf = <Value extends object>(value: Value | [] | undefined) =>
  (Array.isArray(value) ? {} : (value ?? {})) as Partial<Value>

const healthCardTerms = { development: 217, stage: 141, production: 2135 }[envConfig.VUE_APP_NODE_ENV]

/** The agreement that the buyer has to accept, if there is one. */
function agreementOf({ link_pet_insurance }: ServiceGoods, isHealthCard: unknown) {
  if (isHealthCard) return { title: 'Tavro爱宠健康保障卡服务协议', topic: healthCardTerms }
  const { id, title } = recordOf(link_pet_insurance)
  return id ? { title: title || '赠险版保障卡客户须知', topic: id } : undefined
}

/** The gifts of a service, and what the buyer has to accept or enter for it. */
export function termsOf(goods: ServiceGoods, { is_agreement }: Pick<Purchase, 'is_agreement'>) {
  const { gift_list, insurance_type } = recordOf(goods.insurance_infos)
  const gifts = gift_list ?? []
  return {
    gifts,
    /** type of the insurance for which the buyer enters a pet and a contact */
    insurance: gifts.length ? recordOf(insurance_type).id : undefined,
    agreement: agreementOf(goods, is_agreement),
  }
}

/* types of insurance with an age limit */
const LIMITS_PET_AGE = 2
const LIMITS_CONTACT_AGE = 4
export const petHint = (insurance?: Id) =>
  Number(insurance) === LIMITS_PET_AGE ? '宠物年龄限制6个月-8岁，不符合将无法投保' : ''
export const contactHint = (insurance?: Id) =>
  Number(insurance) === LIMITS_CONTACT_AGE ? '联系人年龄限制18-65周岁，不符合将无法投保' : ''
