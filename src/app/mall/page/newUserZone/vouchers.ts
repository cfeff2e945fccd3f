import { claimNewcomerVouchers, getNewcomerVouchers } from '@/components/member/newcomerVouchers'
import { oneAtATime } from '@/hooks/guards'
import { useLoad } from '@/hooks/useLoad'
import { useRootStore } from '@/store/root'
import { askQuietly } from '@/utils/askFor'
import { checkLogin } from '@/utils/login'

/** The vouchers of new users, and a function that claims those that are left. */
export function useNewcomerVouchers(onNotNew: (message: string) => unknown) {
  const { answer: vouchers, load } = useLoad(getNewcomerVouchers, ({ data }) => data ?? [])
  const claim = oneAtATime(async () => {
    if (!checkLogin()) return
    const claimable = (vouchers.value ?? []).filter(({ has_get }) => has_get === 0)
    await claimNewcomerVouchers(claimable, onNotNew)
    void askQuietly(useRootStore().getIsNewPerson())
    await load()
  })
  return { vouchers, load, claim }
}
