import { nextTick } from 'vue'
import { scrollIntoView } from '@/platform/elements'

const CHOSEN = '[aria-selected=true], [aria-checked=true], [aria-pressed=true]'

/**
 * Scrolls a strip so that its chosen entry stands in the middle, as soon as the latest choice is drawn:
 *
 *     const strip = useTemplateRef('strip')
 *     watch(chosen, () => centreChosen(strip))
 */
export async function centreChosen(strip: { readonly value: Element | null }, duration?: number) {
  await nextTick()
  const entry = strip.value?.querySelector(CHOSEN)
  if (entry) scrollIntoView(entry, { align: 'center', duration })
}
