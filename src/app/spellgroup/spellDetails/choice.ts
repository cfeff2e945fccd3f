import type { GroupBuySku } from './group'

/** How many pieces a variant can be bought in: exactly so many, or from one on. */
export function piecesOf(sku?: GroupBuySku) {
  const max = Number(sku?.leftLimitNum) || 0
  const isFixed = Number(sku?.buyLimitType) === 1
  return { min: isFixed ? max : Math.min(1, max), max, isFixed }
}

/** Only variants of the same group buy can be had in a group. */
export const canChoose = (sku: GroupBuySku, gid: unknown) =>
  String(sku.gid) === String(gid) && Number(sku.leftLimitNum) > 0
