import type { Id } from '@/utils/wire'
import { push } from '@/utils/router'

/** Leads to the goods that a voucher of this template can be spent on: all of the mall, or some of it. */
export function spendVoucher(voucher_t_id: Id, isForAll: boolean) {
  if (isForAll) push({ path: '/pages/tabs/mall', isTab: true })
  else push({ path: '/app/mall/page/searchReasult', query: { keyword: '', voucher_t_id } })
}
