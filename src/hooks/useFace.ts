import { computed } from 'vue'
import { useRootStore } from '@/store/root'
import { userDefault } from '@/utils/images/paths'

/** Picture and name by which the app shows its user. */
export function useFace() {
  const root = useRootStore()
  return {
    avatar: computed(() => root.userinfo.userAvatar || userDefault),
    // the account's name stands in until the profile has come
    name: computed(() => (root.userinfo.userName ?? root.userinfo.member_name) || '请设置用户名'),
  }
}
