import { useOwnData } from '@/hooks/useOwnData'
import { useRootStore } from '@/store/root'
import { rememberUser } from '@/utils/appRequest/session'
import { askQuietly } from '@/utils/askFor'
import { getHealthyValueApi } from '@/utils/services/member'

/** Keeps the user's level and health value in the store up to date. */
export function refreshMemberInfo() {
  const root = useRootStore()
  async function load() {
    const isSameUser = rememberUser()
    const reply = await askQuietly(getHealthyValueApi({}, { hideError: true }))
    if (reply && isSameUser()) root.SET_MEMBER_INFO(reply)
  }
  // the store forgets it with the user
  useOwnData(load, () => {})
}
