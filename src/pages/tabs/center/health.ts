import { computed, type ComputedRef, inject, provide } from 'vue'
import { useOwnData } from '@/hooks/useOwnData'
import { decoratePromise } from '@/platform/result'
import { useRootStore } from '@/store/root'
import { rememberUser } from '@/store/root/user'
import type { MemberInfo } from '@/store/types'
import { accepted } from '@/utils/accepted'
import { getHealthyValueApi } from '@/utils/services/member'

type HealthData = Required<MemberInfo>

const KEY = 'healthData'
const unknown: HealthData = {
  current_level: 0,
  health_val: 0,
  current_level_val: 0,
  next_level_val: 1,
  current_level_name: '',
}

/** Keeps the user's level and health value up to date for everything on the page. */
export function provideHealthData() {
  const root = useRootStore()
  const healthData = computed<HealthData>(() => ({ ...unknown, ...root.memberInfo }))
  provide(KEY, healthData)

  async function load() {
    const isSameUser = rememberUser()
    const [, reply] = await decoratePromise(getHealthyValueApi({}, { silent: true, hideError: true }))
    if (accepted(reply) && isSameUser()) root.SET_MEMBER_INFO(reply)
  }
  // the store forgets it with the user
  useOwnData(load, () => {})
}

export const useHealthData = () => inject<ComputedRef<HealthData>>(KEY)!
