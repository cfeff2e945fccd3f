import { navigateBack } from './navigation'
import { spareEntry } from './spareEntry'
import { stack } from './stack'

const backGuards: (() => void)[] = []

/** An open sheet or dialog takes the back key for itself until the returned function is called. */
export function takeBackKey(close: () => void) {
  backGuards.push(close)
  if (!spareEntry.exists) spareEntry.add()
  return () => {
    const index = backGuards.lastIndexOf(close)
    if (index >= 0) backGuards.splice(index, 1)
    if (!backGuards.length) spareEntry.giveBack()
  }
}

/** The phone's back key. Answers false when the app has nothing left to close. */
export function pressBack() {
  const close = backGuards.pop()
  if (close) close()
  else if (stack.length > 1) navigateBack()
  else return false
  return true
}

export const isBackKeyTaken = () => backGuards.length > 0

/** The browser's back key on an open sheet. Answers whether the browser has left no more than the spare entry. */
export function closeSheet() {
  const wasSpareEntry = spareEntry.exists
  spareEntry.exists = false
  pressBack()
  if (wasSpareEntry && backGuards.length && !spareEntry.exists) spareEntry.add()
  return wasSpareEntry
}
