import type { GoodsQuery } from '@/components/goods/classifyQuery/classes'

const BY_SALES = 1
const BY_PRICE = 2

/** How the service is asked to sort: `type` is what to sort by, `sort` is 1 ascending or 2 descending. */
const orders = {
  mixed: { type: '', sort: '' },
  sales: { type: BY_SALES, sort: 2 },
  cheap: { type: BY_PRICE, sort: 1 },
  dear: { type: BY_PRICE, sort: 2 },
} as const

export const filterOf = ({ gcId, sort }: GoodsQuery) => ({ gc_id: gcId || 0, ...orders[sort] })
