import { shallowRef } from 'vue'
import { oneAtATime } from '@/hooks/guards'
import { usePage } from '@/platform/pageEvents'
import { currentPage, hasPageBelow } from '@/platform/pages'
import { withinTime } from '@/platform/timeLimit'
import { useRootStore } from '@/store/root'
import { quietly } from '@/utils/appRequest'
import { askQuietly } from '@/utils/askFor'
import { toHome } from '@/utils/login'
import { back } from '@/utils/router'
import { askForGoods, type NewcomerItem } from './goods'

/** How long somebody who wants to leave waits for the goods that they would miss, in ms. */
const PATIENCE = 2000

/** Leaves the zone; before that, `askToStay` shows a dialog with some of its goods. */
export function useLeaving() {
  const root = useRootStore()
  const page = usePage()
  const goBack = () => (hasPageBelow() ? back() : toHome())

  const showsDialog = shallowRef(false)
  const missedGoods = shallowRef<NewcomerItem[]>([])
  const askToStay = oneAtATime(async () => {
    const reply = await askQuietly(withinTime(() => quietly(() => askForGoods('index', 1, 4)), PATIENCE))
    missedGoods.value = reply?.data ?? []
    if (currentPage() !== page) return
    if (missedGoods.value.length) showsDialog.value = true
    else goBack()
  })

  function goHome() {
    // the next visit asks again whether the user is new
    root.UPDATE_NEW_PERSON(0)
    toHome()
  }
  const leave = () => (hasPageBelow() ? back() : goHome())

  return { showsDialog, missedGoods, askToStay, goBack, goHome, leave }
}
