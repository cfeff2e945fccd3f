import { shallowReactive, shallowRef } from 'vue'
import { tabs } from '../../config/tabs'
import type { Page } from './page'

export const stack = shallowReactive<Page[]>([])
/** The tab pages that were visited, by their index in the tab bar. */
export const tabPages = shallowReactive<(Page | undefined)[]>(tabs.map(() => undefined))
export const top = shallowRef<Page>()

/** The pages on the stack from the first to the one on top. */
export const currentPages = (): readonly Page[] => stack
export const currentPage = () => top.value
/** All pages that are alive: the stack and the tabs that were visited. */
export const livePages = () => [
  ...tabPages.filter(page => page !== undefined),
  ...stack.filter(p => p.tab === undefined),
]

/** The page under the one on top (or under the given one). */
export function pageBelow(page = top.value): Page | undefined {
  return page && stack[stack.indexOf(page) - 1]
}

export const showTitle = ({ title }: Page) => void (document.title = title || 'Tavro宠物')
