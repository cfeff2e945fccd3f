import { onPageScroll, onShow, usePage } from '@/platform/pageEvents'

/**
 * Loads a block that is missing since an earlier try has failed. Nothing grows above somebody who reads further down, since
 * not every browser keeps their place: it waits until they are at the top.
 */
export function loadAtTop(isMissing: () => boolean, load: () => unknown) {
  const page = usePage()
  const look = () => isMissing() && !page.scroller?.scrollTop && load()
  onShow(look)
  onPageScroll(look)
}
