import { ref } from 'vue'
import { onPageScroll } from '@/platform/pageEvents'
import { colorFade } from '@/utils/color'

export interface ScrollColors {
  /** text and icons while the page is at its top */
  fontStartColor?: string
  fontEndColor?: string
  bgStartColor?: string
  bgEndColor?: string
  /** px of scrolling after which the end colours hold */
  endScrollTop?: number
}

/**
 * Colours of a navigation bar that follow the scrolling of its page:
 *
 *     const { navBgColor, navFontColor } = getPageScroll({ fontStartColor: '#fff' })
 *     <NavHeader is-fixed :bg-color="navBgColor" :font-color="navFontColor" />
 */
export function getPageScroll({
  fontStartColor = 'transparent',
  fontEndColor = '#000',
  bgStartColor = 'transparent',
  bgEndColor = '#fff',
  endScrollTop = 100,
}: ScrollColors = {}) {
  const fontAt = colorFade(fontStartColor, fontEndColor, endScrollTop)
  const bgAt = colorFade(bgStartColor, bgEndColor, endScrollTop)
  const navFontColor = ref(fontStartColor)
  const navBgColor = ref(bgStartColor)
  onPageScroll(({ scrollTop }) => {
    navFontColor.value = fontAt(scrollTop)
    navBgColor.value = bgAt(scrollTop)
  })
  return { navBgColor, navFontColor }
}
