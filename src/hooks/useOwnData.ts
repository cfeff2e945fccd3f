import { watch } from 'vue'
import { onShow, usePage } from '@/platform/pageEvents'
import { useRootStore } from '@/store/root'

/**
 * What a tab page shows of the signed-in user: loaded anew each time the page comes to the front, and forgotten as soon
 * as somebody else or nobody is signed in. A page that is in front during the sign-in loads at once.
 */
export function useOwnData(load: () => unknown, forget: () => void) {
  const root = useRootStore()
  const page = usePage()
  onShow(() => root.isLogin && load())
  watch(
    () => root.isLogin && root.userinfo.userId,
    user => {
      forget()
      if (user && page.phase === 'shown') load()
    },
    { immediate: true },
  )
}
