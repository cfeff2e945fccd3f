import { currentPage, currentPages, hasPageBelow } from '@/platform/pages'
import { usePage } from '@/platform/pageEvents'
import { back, push } from '@/utils/router'

export interface LeavingProps {
  /** back only raises `customBackClick` */
  customBack?: boolean
  /** called in place of going back, with `backType` */
  backFun?: (backType?: string) => unknown
  backType?: string
  /** home only raises `customHome` */
  customHome?: boolean
}

interface LeavingEvents {
  click: () => void
  customBackClick: () => void
  customHome: () => void
}

/** What the back and home marks of a navigation bar do. */
export function useLeaving(props: LeavingProps, raise: LeavingEvents) {
  const page = usePage()
  /** also after a reload, when the page below is not open yet */
  const cameFromPage = currentPage() === page && hasPageBelow()
  /** nothing to go back to: the app was opened on this page */
  const alone = () => currentPages()[0] === page && !cameFromPage
  const openHome = () => push({ path: '/pages/tabs/index', isTab: true })

  function goBack() {
    if (props.customBack) return raise.customBackClick()
    if (props.backFun) props.backFun(props.backType)
    else if (alone()) openHome()
    else back()
    raise.click()
  }
  const goHome = () => (props.customHome ? raise.customHome() : openHome())

  return { page, alone, goBack, goHome }
}
