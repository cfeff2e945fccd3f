import { mirror } from './history'
import type { Page } from './page'
import { pageBelow, stack } from './stack'

/** What a page gives to the one below it, under a name that both know. */
export interface HandedBack {
  name: string
  value: unknown
}

/** After a reload the page below is only built when the one on top closes. */
let waiting: HandedBack | undefined

function give(page: Page, handed: HandedBack) {
  const takers = page.takers.get(handed.name)
  if (takers?.size) for (const take of takers) (take as (value: unknown) => unknown)(handed.value)
  // the part of the page that takes it may still have to be drawn
  else page.handedBack = handed
}

/**
 * Gives what the user has chosen to the page below, which takes it with `onHandedBack`, also if the app was reloaded
 * meanwhile and that page opens anew.
 */
export function handBack(name: string, value: unknown) {
  const below = pageBelow()
  if (below) give(below, { name, value })
  else waiting = { name, value }
}

/** Another page has come to the front: what is waiting is for this one or for none. */
export function giveWaiting(page: Page) {
  const handed = waiting
  waiting = undefined
  if (handed) give(page, handed)
}

/** Whether the user came to the page on top from another one, also before a reload. */
export const hasPageBelow = () => stack.length > 1 || mirror.hasEarlierEntry()
