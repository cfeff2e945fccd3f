import type { PagedList } from '@/hooks/usePagedList'
import { useBus } from '@/platform/bus'
import { onReachBottom, onShow } from '@/platform/pageEvents'

/** Connects a list of orders with its page: it loads, grows at the bottom, and is up to date when the user returns. */
export function useOrders<Row>(
  { rows, reload, next, renew }: PagedList<Row>,
  /** emitted when another page changes an order of this kind */
  changeEvent: string,
  refreshesOnReturn = true,
) {
  onReachBottom(next)
  onShow(() => (refreshesOnReturn || !rows.value.length) && renew())
  useBus(changeEvent, reload)
  useBus('evaluateSuccess', reload)
}
