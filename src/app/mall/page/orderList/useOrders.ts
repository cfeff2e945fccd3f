import { shallowRef } from 'vue'
import type { PagedList } from '@/hooks/usePagedList'
import { useBus } from '@/platform/bus'
import { onLoad, onReachBottom, onShow } from '@/platform/pageEvents'

/**
 * What the lists of all kinds of orders do: they load at once and grow at the bottom, and the order that the user has
 * just been at is read again when they come back. Answers with the function that remembers it.
 */
export function useOrders<Row>(
  { reload, next, renew }: PagedList<Row>,
  /** raised when an order of this kind changes elsewhere */
  event: string,
  /** orders leave this state only by an event of their own */
  staysPut = false,
) {
  const touched = shallowRef<unknown>()
  onLoad(reload)
  onReachBottom(next)
  onShow(() => {
    if (touched.value !== undefined && !staysPut) void renew(touched.value)
  })
  useBus(event, reload)
  useBus('evaluateSuccess', reload)
  return (key: unknown) => (touched.value = key)
}
