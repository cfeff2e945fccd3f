import { nextTick, type ShallowRef, shallowRef } from 'vue'
import { scrollIntoView } from '@/platform/elements'
import { pageScrollTo } from '@/platform/pageControls'
import { onPageScroll } from '@/platform/pageEvents'

type TemplateRef<T> = Readonly<ShallowRef<T | null>>

interface Elements {
  /** the block above the sections */
  head: TemplateRef<HTMLElement>
  /** the bar with the tabs, fixed at the top */
  bar: TemplateRef<HTMLElement>
  tabs: TemplateRef<HTMLElement[]>
  sections: TemplateRef<{ $el: HTMLElement }[]>
}

/** How long the page takes to scroll to a section, in ms. */
const JUMP = 400

export const sectionId = (index: number) => `equity-${index}`

/** Tabs that show once `head` has scrolled away, lead to the sections and mark the one on the screen. */
export function useSectionTabs({ head, bar, tabs, sections }: Elements) {
  const active = shallowRef(0)
  const isShown = shallowRef(false)
  let isJumping = false

  async function mark(index: number) {
    active.value = index
    await nextTick()
    const tab = tabs.value?.[index]
    if (tab) scrollIntoView(tab, { align: 'center' })
  }

  onPageScroll(() => {
    const edge = bar.value?.getBoundingClientRect().bottom ?? 0
    isShown.value = (head.value?.getBoundingClientRect().bottom ?? Infinity) < edge
    if (isJumping || !isShown.value) return
    const index = sections.value?.findLastIndex(({ $el }) => $el.getBoundingClientRect().top <= edge + 8) ?? 0
    if (index >= 0 && index !== active.value) void mark(index)
  })

  function jump(index: number) {
    isJumping = true
    setTimeout(() => (isJumping = false), JUMP)
    const { offsetTop = 0, offsetHeight = 0 } = bar.value ?? {}
    pageScrollTo({ selector: `#${sectionId(index)}`, offset: offsetTop + offsetHeight })
    void mark(index)
  }

  return { active, isShown, jump }
}
