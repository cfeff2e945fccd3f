import { shallowRef } from 'vue'
import { oneAtATime } from '@/hooks/guards'
import { usePage } from '@/platform/pageEvents'
import { currentPage, currentPages } from '@/platform/pages'
import { useRootStore } from '@/store/root'
import { askQuietly } from '@/utils/askFor'
import { toHome } from '@/utils/login'
import { back } from '@/utils/router'
import { askForGoods, type NewcomerItem } from './goods'

/** Leaves the zone; before that, `askToStay` shows a dialog with some of its goods. */
export function useLeaving() {
  const root = useRootStore()
  const page = usePage()
  const isFirstPage = () => currentPages()[0] === page
  const goBack = () => (isFirstPage() ? toHome() : back())

  const showsDialog = shallowRef(false)
  const missedGoods = shallowRef<NewcomerItem[]>([])
  const askToStay = oneAtATime(async () => {
    missedGoods.value = (await askQuietly(askForGoods('index', 1, 4)))?.data ?? []
    if (currentPage() !== page) return
    if (missedGoods.value.length) showsDialog.value = true
    else goBack()
  })

  function goHome() {
    // the next visit asks again whether the user is new
    root.UPDATE_NEW_PERSON(0)
    toHome()
  }
  const leave = () => (isFirstPage() ? goHome() : back())

  return { showsDialog, missedGoods, askToStay, goBack, goHome, leave }
}
