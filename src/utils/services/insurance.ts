import type { Reply } from '@/utils/appRequest'
import { ask } from './endpoint'

/* Pet insurance, and the two accounts that come with a policy. Amounts are whole fen. */

export interface InsurancePolicy {
  insurance_policy_number: string
  /** 1 not yet in force, 2 in force, 3 over, 4 given back */
  insurance_policy_state?: number
  insurance_people?: string
  pet_name?: string
  pet_variety?: string
  pet_sex?: string
  pet_age?: string
  insurance_policy_period_date?: string
}

/** What the insurance still pays. */
export interface MedicalAccount {
  insurance_policy_number?: string
  insurance_people?: string
  insurance_order_state?: number
  insurance_accumulate_quota?: number
  insurance_used_quota?: number
  insurance_unused_quota?: number
  insurance_unused_quota_expire?: string
}

/** What the health card still pays. */
export interface ServiceAccount {
  insurance_policy_number?: string
  insurance_people?: string
  /** 1 while the card is in force */
  vip_card_state?: number
  service_accumulate_quota?: number
  service_used_quota?: number
  service_unused_quota?: number
  service_unused_quota_expire?: string
  /** of orders that are not settled yet */
  service_freeze_quota?: number
}

/** Money that came into an account or went out. */
export interface AccountEntry {
  remark?: string
  /** above 0 it came in */
  generate_amount?: number
  /** of the goods, of what the account paid, and of what the user paid */
  all_price?: number
  expense_price?: number
  real_price?: number
  create_time?: string
  /** "r-" or "v-" with the order that it belongs to, of goods or of a service */
  link_order_number?: string
}

/** `page_count` counts rows. */
export type InsuranceRows<Row> = Reply<Row[] | null> & { page_count?: number }

const path = (name: string) => `/virtual-api/medical-insurance/${name}`

export const insureListApi = ask<InsuranceRows<InsurancePolicy>>('local', 'get', path('insure/list'))
export const insureDetailApi = ask<Reply<InsurancePolicy | null>>('local', 'get', path('insure/detail'))
export const insureAccountDetailApi = ask<Reply<MedicalAccount | null>>('local', 'get', path('insure-account/detail'))
export const serviceAccountDetailApi = ask<Reply<ServiceAccount | null>>('local', 'get', path('service-account/detail'))
export const accountDetailListApi = ask<InsuranceRows<AccountEntry>>('local', 'get', path('account-detail/list'))
