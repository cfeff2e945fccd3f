import type { ComponentInternalInstance, EffectScope, VNode } from 'vue'
import type { Page } from './pages'

/*
 * While a page comes up, nobody sees the ones below it, but drawing them would take the processor from it. So they rest:
 * what changes on them is drawn when the new page shows text. They miss nothing, they only get it later.
 */

/** How long pages rest at most, in ms: some pages show pictures only. */
const LONGEST = 3000

const resting = new Map<Page, EffectScope[]>()
let round = 0

/** Every component has a scope of its own, which its parent's does not include. */
function collectScopes(node: VNode | null | undefined, scopes: EffectScope[]) {
  if (!node) return
  if (node.component) {
    scopes.push((node.component as ComponentInternalInstance & { scope: EffectScope }).scope)
    collectScopes(node.component.subTree, scopes)
  } else if (Array.isArray(node.children)) {
    for (const child of node.children) collectScopes(child as VNode, scopes)
  }
}

/** Whether there is something to read below the page's bar. */
function showsText({ scroller }: Page) {
  if (!scroller) return false
  const texts = document.createTreeWalker(scroller, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const { data, parentElement: element } = texts.currentNode as Text
    if (!data.trim() || data.startsWith('加载中') || !element || element.closest('header, nav')) continue
    if (element.checkVisibility({ opacityProperty: true, visibilityProperty: true })) return true
  }
  return false
}

/** Lets pages rest until the next one shows text. */
export function restPages(covered: Page[], next: Page) {
  for (const page of covered) {
    if (resting.has(page) || !page.view) continue
    const scopes: EffectScope[] = []
    collectScopes(page.view, scopes)
    scopes.forEach(scope => scope.pause())
    resting.set(page, scopes)
  }
  const mine = ++round
  const end = Date.now() + LONGEST
  const look = () => {
    if (mine !== round) return
    if (Date.now() < end && !showsText(next)) requestAnimationFrame(look)
    // a timer set before a frame is painted runs after it
    else setTimeout(() => mine === round && [...resting.keys()].forEach(wakePage))
  }
  requestAnimationFrame(look)
}

/** Brings a page up to date. */
export function wakePage(page: Page) {
  const scopes = resting.get(page)
  resting.delete(page)
  scopes?.forEach(scope => scope.resume())
}
