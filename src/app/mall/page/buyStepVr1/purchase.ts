import type { GiftEntry } from '@/components/goods/goodsChose/goods'
import { envConfig } from '@/config/env'
import type { Id } from '@/store/types'
import type { OrderPromotion } from '@/utils/mallOrders'
import type { readBuyStepVr1Query } from '@/utils/purchase'

/* What the checkout of a service learns from the mall, and what it sends back. Amounts are yuan texts. */

export type Purchase = ReturnType<typeof readBuyStepVr1Query>

export interface ServiceGoods {
  store_name: string
  goods_image_url: string
  goods_name: string
  goods_spec?: string
  goods_price: string
  quantity: Id
  goods_total: string
  /** 1: a code that was not used in time can be refunded */
  virtual_invalid_refund?: Id
  /** an insurance for the pet that is given along */
  insurance_infos?: { gift_list?: GiftEntry[] | null; insurance_type?: { id?: Id } | [] } | []
  /** an insurance that needs the buyer's consent; `id` names its terms */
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

/** The mall writes an empty list where a record is missing. */
const record = <Value extends object>(value: Value | [] | undefined) =>
  (Array.isArray(value) ? {} : (value ?? {})) as Partial<Value>

const healthCardTerms = { development: 217, stage: 141, production: 2135 }[envConfig.VUE_APP_NODE_ENV]

/** What of the goods the checkout has to ask the buyer about. */
export function termsOf(goods: ServiceGoods, { is_agreement }: Pick<Purchase, 'is_agreement'>) {
  const { gift_list, insurance_type } = record(goods.insurance_infos)
  const linked = record(goods.link_pet_insurance)
  const gifts = gift_list ?? []
  return {
    gifts,
    /** kind of the insurance whose pet and contact are needed */
    insurance: gifts.length ? record(insurance_type).id : undefined,
    agreement: is_agreement
      ? { title: 'Tavro爱宠健康保障卡服务协议', topic: healthCardTerms }
      : linked.id
        ? { title: linked.title || '赠险版保障卡客户须知', topic: linked.id }
        : undefined,
  }
}

const PET_BY_AGE = 2
const CONTACT_BY_AGE = 4
export const petHint = (insurance?: Id) =>
  Number(insurance) === PET_BY_AGE ? '宠物年龄限制6个月-8岁，不符合将无法投保' : ''
export const contactHint = (insurance?: Id) =>
  Number(insurance) === CONTACT_BY_AGE ? '联系人年龄限制18-65周岁，不符合将无法投保' : ''
