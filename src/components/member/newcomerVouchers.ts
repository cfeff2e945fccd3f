import { showToast } from '@/platform/feedback'
import { useRootStore } from '@/store/root'
import type { Id } from '@/store/types'
import { accepted } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { codeOf } from '@/utils/appRequest/outcomes'
import { readReply, tellRefusal } from '@/utils/askFor'

export interface NewcomerVoucher {
  voucher_t_id: Id
  /** yuan */
  voucher_price: Id
  limit_price: Id
  /** 0 can be claimed, 1 claimed, 2 none left, 3 expired */
  has_get: number
}
/** Why a voucher can no longer be claimed, by its `has_get`. */
export const closedTexts: Record<number, string | undefined> = { 1: '已领取', 2: '已抢光', 3: '已过期' }

export const NOT_NEW = '抱歉，您已不符合新人身份'
const uid = () => useRootStore().userinfo.userId ?? ''

export const getNewcomerVouchers = () =>
  $http.local.get<Reply<NewcomerVoucher[] | null>>($api.getNewPeoplevoucherlist, { uid: uid() }, { silent: true })

/** Claims vouchers for a new user and shows the result; `onNotNew` shows that the service no longer counts them as new. */
export async function claimNewcomerVouchers(vouchers: NewcomerVoucher[], onNotNew: (message: string) => unknown) {
  const query = { uid: uid(), voucher_t_ids: vouchers.map(({ voucher_t_id }) => voucher_t_id).join() }
  const call = $http.local.post<Reply>($api.receiveNewPeopleVoucher, query, { hideError: true })
  const [reason] = await readReply(call, accepted)
  if (!reason) showToast('已成功领取新人礼包!', { duration: 2000 })
  else if (codeOf(reason) === 400) onNotNew(NOT_NEW)
  else tellRefusal(reason)
}
