import { computed } from 'vue'
import { useRootStore } from '@/store/root'
import { userDefault } from '@/utils/images/paths'
import { maskPhone } from '@/utils/text'

/** Picture and name by which the app shows its user. */
export function useFace() {
  const root = useRootStore()
  // the account's name stands in until the profile has come
  const ownName = () => root.userinfo.userName ?? root.userinfo.member_name
  return {
    avatar: computed(() => root.userinfo.userAvatar || userDefault),
    /** where a tap leads to the profile */
    name: computed(() => ownName() || '请设置用户名'),
    /** everywhere else: a user without a name knows their number */
    nameOrNumber: computed(() => ownName() || maskPhone(root.userinfo.wechatMobile)),
  }
}
