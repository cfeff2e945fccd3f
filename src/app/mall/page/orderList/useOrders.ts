import { shallowRef } from 'vue'
import type { PagedList } from '@/hooks/usePagedList'
import { useBus } from '@/platform/bus'
import { onLoad, onReachBottom, onShow } from '@/platform/pageEvents'

/**
 * Connects a list of orders with its page: it loads at once, grows at the bottom, and refreshes the order that the user
 * last tapped when they return. The function that it returns remembers that order.
 */
export function useOrders<Row>(
  { reload, next, renew }: PagedList<Row>,
  /** emitted when another page changes an order of this kind */
  changeEvent: string,
  refreshesOnReturn = true,
) {
  const touched = shallowRef<unknown>()
  onLoad(reload)
  onReachBottom(next)
  onShow(() => {
    if (touched.value !== undefined && refreshesOnReturn) void renew(touched.value)
  })
  useBus(changeEvent, reload)
  useBus('evaluateSuccess', reload)
  return (key: unknown) => (touched.value = key)
}
