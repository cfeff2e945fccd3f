import { computed, watch } from 'vue'
import { oneAtATime } from '@/hooks/guards'
import { useLoad } from '@/hooks/useLoad'
import { bus, useBus } from '@/platform/bus'
import { showToast } from '@/platform/feedback'
import { useRootStore } from '@/store/root'
import type { Id } from '@/utils/wire'
import { accepted } from '@/utils/accepted'
import { $api } from '@/utils/api'
import { $http, type Reply } from '@/utils/appRequest'
import { codeOf } from '@/utils/appRequest/outcomes'
import { askQuietly, MAY_BE_DONE, readReply, tellRefusal } from '@/utils/askFor'
import { askToSignIn } from '@/utils/login'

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

const claimableOf = (vouchers?: NewcomerVoucher[] | null) => vouchers?.filter(({ has_get }) => has_get === 0) ?? []

const getNewcomerVouchers = () =>
  $http.local.get<Reply<NewcomerVoucher[] | null>>($api.getNewPeoplevoucherlist, { uid: uid() }, { hideError: true })

/**
 * The vouchers of new users, and a function that claims those that are left. `onNotNew` shows that the service no longer
 * counts the user as new.
 */
export function useNewcomerVouchers(onNotNew: (message: string) => unknown) {
  const root = useRootStore()
  const { answer: vouchers, state, load } = useLoad(getNewcomerVouchers, ({ data }) => data ?? [])
  // another user may have claimed them already
  watch(() => root.userinfo.userId, load, { immediate: true })
  // several tabs show them
  useBus('newcomerVouchersChange', load)

  const claimable = computed(() => claimableOf(vouchers.value))
  const claim = oneAtATime(async () => {
    if (!(await askToSignIn())) return
    // What a visitor saw may be claimed already by the user who has come. The component that was tapped may be gone: it
    // is drawn anew for them.
    const latest = await askQuietly(getNewcomerVouchers())
    if (!latest) return void showToast('新人券没有加载出来，请稍后重试')
    const wanted = claimableOf(latest.data)
    if (!wanted.length) {
      void load()
      const [best] = (latest.data ?? []).map(({ has_get }) => has_get).sort()
      return void (best && showToast(`新人券${closedTexts[best] ?? '已领取'}`))
    }
    const query = { uid: uid(), voucher_t_ids: wanted.map(({ voucher_t_id }) => voucher_t_id).join() }
    const call = $http.local.post<Reply>($api.receiveNewPeopleVoucher, query, { hideError: true })
    const [reason] = await readReply(call, accepted)
    if (!reason) showToast('已成功领取新人礼包!', { duration: 2000 })
    else if (codeOf(reason) === 400) onNotNew(NOT_NEW)
    else tellRefusal(reason, MAY_BE_DONE)
    void askQuietly(root.getIsNewPerson())
    bus.emit('newcomerVouchersChange')
  })
  return { vouchers, state, claimable, claim }
}
