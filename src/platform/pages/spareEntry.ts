import { barAddress } from './addresses'
import { mirror } from './history'
import { stack } from './stack'

/**
 * On the first page, the browser's back key would leave the app. While a sheet is open there, the history holds a spare
 * entry, so that the key closes the sheet instead.
 */
export const spareEntry = {
  exists: false,
  add() {
    this.exists = stack.length === 1
    if (this.exists) mirror.push(barAddress(stack[0]!), true)
  },
  giveBack() {
    if (!this.exists) return
    this.exists = false
    mirror.back(1, barAddress(stack.at(-1)!))
  },
}
