import type { ShallowRef } from 'vue'
import { pageScrollTo } from '@/platform/pageControls'
import { onPageScroll, usePage } from '@/platform/pageEvents'

/** in ms */
const DURATION = 300

/** Scrolls past the upper part of the page once the user has scrolled down more than half of it. */
export function useSnap(part: Readonly<ShallowRef<HTMLElement | null>>) {
  const page = usePage()
  let last = 0
  let moving = false

  function snap() {
    moving = true
    pageScrollTo({ scrollTop: part.value?.offsetHeight ?? 0, duration: DURATION }, page)
    setTimeout(() => (moving = false), DURATION + 50)
  }
  onPageScroll(({ scrollTop }) => {
    const height = part.value?.offsetHeight ?? 0
    const down = scrollTop >= last
    last = scrollTop
    if (down && !moving && scrollTop > height / 2 && scrollTop < height) snap()
  })
  return { snap }
}
