import type { ComponentInternalInstance, EffectScope, VNode } from 'vue'
import type { Page } from './page'
import { whenDrawn } from './whenDrawn'

/*
 * While a page opens, the covered pages are not visible, but rendering their changes would slow it down. So they pause:
 * their changes are rendered once the new page shows text.
 */

const paused = new Map<Page, EffectScope[]>()
let round = 0

/**
 * Every component has a scope of its own, which its parent's does not include. Vue has no public call that finds the
 * scopes below a component, so this follows the drawn components.
 */
function collectScopes(node: VNode | null | undefined, scopes: EffectScope[]) {
  if (!node) return
  if (node.component) {
    scopes.push((node.component as ComponentInternalInstance & { scope: EffectScope }).scope)
    collectScopes(node.component.subTree, scopes)
  } else if (Array.isArray(node.children)) {
    for (const child of node.children) collectScopes(child as VNode, scopes)
  }
}

/** Pauses covered pages until the next one shows text. */
export function pausePages(covered: Page[], next: Page) {
  for (const page of covered) {
    if (paused.has(page) || !page.view) continue
    const scopes: EffectScope[] = []
    collectScopes(page.view, scopes)
    scopes.forEach(scope => scope.pause())
    paused.set(page, scopes)
  }
  const mine = ++round
  if (paused.size)
    whenDrawn(
      next,
      () => [...paused.keys()].forEach(resumePage),
      () => mine !== round,
    )
}

/** Renders what has changed on a page while it was paused. */
export function resumePage(page: Page) {
  const scopes = paused.get(page)
  paused.delete(page)
  scopes?.forEach(scope => scope.resume())
}
