import { usePagedList } from '@/hooks/usePagedList'
import { demand } from '@/utils/askFor'
import { dateText } from '@/utils/dates'
import { fen2yuan, fenText, figureText } from '@/utils/money'
import {
  type AccountEntry,
  accountDetailListApi,
  insureAccountDetailApi,
  type InsuranceRows,
  type MedicalAccount,
  type ServiceAccount,
  serviceAccountDetailApi,
} from '@/utils/services/insurance'

/** `medical` is the account of the pet insurance, `tavro` that of the health card. */
export type Scene = 'medical' | 'tavro'

/** An account as its card shows it: labels with amounts in yuan. */
export interface AccountFacts {
  figures: [label: string, yuan: string][]
  until: string
  total: string
}

const NONE = '-'
const yuan = (fen?: number) => (fen == null ? figureText(undefined) : String(fen2yuan(fen)))

const IN_FORCE = 2
/** In force, expired and cancelled: only then can the insurance have paid something. */
const BEGUN = [IN_FORCE, 3, 4]

export const medicalFacts = (account: MedicalAccount, state = account.insurance_order_state ?? 0): AccountFacts => ({
  figures: [
    ['可用额度(元)', state === IN_FORCE ? fenText(account.insurance_unused_quota) : NONE],
    ['已用额度(元)', BEGUN.includes(state) ? fenText(account.insurance_used_quota) : NONE],
  ],
  until: dateText(account.insurance_unused_quota_expire),
  total: yuan(account.insurance_accumulate_quota),
})

export const serviceFacts = (account: ServiceAccount): AccountFacts => ({
  figures: [
    ['可用额度(元)', account.vip_card_state === 1 ? fenText(account.service_unused_quota) : NONE],
    ['已用额度(元)', fenText(account.service_used_quota)],
    ['冻结额度(元)', fenText(account.service_freeze_quota)],
  ],
  until: dateText(account.service_unused_quota_expire),
  total: yuan(account.service_accumulate_quota),
})

export async function loadAccount(scene: Scene, insurance_policy_number: string) {
  const query = { insurance_policy_number }
  if (scene === 'tavro') {
    const { data } = await demand(serviceAccountDetailApi(query))
    return data && serviceFacts(data)
  }
  const { data } = await demand(insureAccountDetailApi(query))
  return data && medicalFacts(data)
}

const quotaTypes = { medical: 1, tavro: 2 }

/** The payments into an account and out of it, the newest first. */
export const useEntries = (scene: Scene, insurance_policy_number: string) =>
  usePagedList(
    page =>
      accountDetailListApi<InsuranceRows<AccountEntry>>({
        insurance_policy_number,
        quota_type: quotaTypes[scene],
        page_size: 10,
        page_index: page,
      }),
    { read: ({ data, page_count }: InsuranceRows<AccountEntry>) => ({ rows: data, total: page_count ?? 0 }) },
  )
