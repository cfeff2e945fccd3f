import { barAddress } from './addresses'
import { mirror } from './history'
import { navigateBack } from './navigation'
import { stack } from './stack'

const backGuards: (() => void)[] = []
/**
 * On the first page, the browser's back key would leave the app. While a sheet is open there, the history holds a spare
 * entry, so that the key closes the sheet instead.
 */
let hasSpareEntry = false

function addSpareEntry() {
  hasSpareEntry = backGuards.length > 0 && stack.length === 1
  if (hasSpareEntry) mirror.push(barAddress(stack[0]!))
}

/** An open sheet or dialog takes the back key for itself until the returned function is called. */
export function takeBackKey(close: () => void) {
  backGuards.push(close)
  if (!hasSpareEntry) addSpareEntry()
  return () => {
    const index = backGuards.lastIndexOf(close)
    if (index >= 0) backGuards.splice(index, 1)
    if (!hasSpareEntry || backGuards.length) return
    hasSpareEntry = false
    mirror.back(1, barAddress(stack.at(-1)!))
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
  const wasSpareEntry = hasSpareEntry
  hasSpareEntry = false
  pressBack()
  if (wasSpareEntry) addSpareEntry()
  return wasSpareEntry
}
