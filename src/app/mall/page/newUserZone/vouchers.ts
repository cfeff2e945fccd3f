import { oneAtATime } from '@/hooks/guards'
import { useLoad } from '@/hooks/useLoad'
import { showToast } from '@/platform/feedback'
import { useRootStore } from '@/store/root'
import type { Id } from '@/store/types'
import { accepted } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { codeOf } from '@/utils/appRequest/outcomes'
import { askQuietly, readReply, tellRefusal } from '@/utils/askFor'
import { checkLogin } from '@/utils/login'

export interface NewcomerVoucher {
  voucher_t_id: Id
  /** yuan */
  voucher_price: Id
  limit_price: Id
  /** 0 to be had, 1 received, 2 none left, 3 expired */
  has_get: number
}
export const NOT_NEW = '抱歉，您已不符合新人身份'

/** The vouchers of new users. `refuse` is called when the service finds that the user is none any more. */
export function useNewcomerVouchers(refuse: (why: string) => unknown) {
  const root = useRootStore()
  const uid = () => root.userinfo.userId ?? ''
  const { answer, load } = useLoad(
    () => $http.local.get<Reply<NewcomerVoucher[] | null>>($api.getNewPeoplevoucherlist, { uid: uid() }),
    ({ data }) => data ?? [],
  )
  const claim = oneAtATime(async () => {
    if (!checkLogin()) return
    const wanted = (answer.value ?? []).filter(({ has_get }) => has_get === 0)
    const voucher_t_ids = wanted.map(({ voucher_t_id }) => voucher_t_id).join()
    const call = $http.local.post<Reply>(
      $api.receiveNewPeopleVoucher,
      { uid: uid(), voucher_t_ids },
      { hideError: true },
    )
    const [reason] = await readReply(call, accepted)
    void askQuietly(root.getIsNewPerson())
    if (!reason) showToast('已成功领取新人礼包!', { duration: 2000 })
    else if (codeOf(reason) === 400) refuse(NOT_NEW)
    else tellRefusal(reason)
    await load()
  })
  return { vouchers: answer, load, claim }
}
