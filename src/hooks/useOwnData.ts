import { watch } from 'vue'
import { onShow, usePage } from '@/platform/pageEvents'
import { useRootStore } from '@/store/root'

/**
 * Loads what a tab page shows of the signed-in user each time the page comes to the front, and forgets it as soon as
 * the user signs out or another user signs in. A page that is in front during the sign-in loads at once.
 */
export function useOwnData(load: () => unknown, forget: () => void) {
  const root = useRootStore()
  const page = usePage()
  onShow(() => root.isLogin && load())
  forget()
  watch(
    () => root.isLogin && root.userinfo.userId,
    user => {
      forget()
      if (user && page.phase === 'shown') load()
    },
  )
}
