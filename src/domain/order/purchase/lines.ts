import type { Id } from '@/utils/wire'

/** A line of an order: what it names (a line of the cart, or an SKU that is bought at once) and how many pieces. */
export interface OrderLine {
  id: Id
  count: Id
}

/** "11|1,12|3" */
export const writeLines = (lines: readonly OrderLine[]) => lines.map(({ id, count }) => `${id}|${count}`).join(',')
