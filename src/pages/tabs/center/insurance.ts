import { oneAtATime } from '@/hooks/guards'
import { currentPage } from '@/platform/pages'
import { decoratePromise } from '@/platform/result'
import { $http, type Reply } from '@/utils/appRequest'
import { askRepeatable } from '@/utils/askFor'
import { push } from '@/utils/router'

const PAGES = '/app/pet/insurance'

/** Opens the user's only insurance policy, or the list when there are several or none yet. */
export const openInsurance = oneAtATime(async () => {
  const page = currentPage()
  const path = '/virtual-api/medical-insurance/insure/list'
  const query = { page_index: 1, page_size: 2 }
  const call = $http.local.get<Reply<{ insurance_policy_number: string }[] | null>>(path, query, { hideError: true })
  const reply = await askRepeatable(decoratePromise(call))
  if (!reply || currentPage() !== page) return
  const [policy, another] = reply.data ?? []
  if (!policy || another) return push(`${PAGES}/insurance/index`)
  push({ path: `${PAGES}/insurance-detail/index`, query: { id: policy.insurance_policy_number } })
})
