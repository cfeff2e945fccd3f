import { computed, type Ref, shallowRef } from 'vue'
import { payableUntil } from '@/domain/order/amounts'
import { oneAtATime } from '@/hooks/guards'
import { useLoad } from '@/hooks/useLoad'
import { useBus } from '@/platform/bus'
import { usePage } from '@/platform/pageEvents'
import { currentPage } from '@/platform/pages'
import { useGoodsStore } from '@/store/goods'
import { $http, type MallReply } from '@/utils/appRequest'
import type { OrderRefund } from '@/domain/order/mallOrders'
import { sceneOf } from '@/utils/text'

/* What the pages of orders for goods and for services have in common. */

export interface OrderDetail<Order> {
  order: Order
  refund?: OrderRefund | null
  /** until when it can be paid, in ms */
  until?: number
}
interface Answer<Order> {
  order_info?: Order
  refund_info?: OrderRefund | null
}

/** Loads the order that the address of the page names. */
export function useOrderDetail<Order extends { order_tips_time?: number }>(path: string) {
  const { query } = usePage()
  const order_id = query.scene ? sceneOf(query)[0] : query.order_id
  // with `pintuan`, the number is that of a group buy's payment
  const pintuan = query.pintuan ? 1 : undefined
  return useLoad(
    () => $http.mall.get<MallReply<Answer<Order>>>(path, { order_id, from_scene: useGoodsStore().videoScene, pintuan }),
    ({ datas: { order_info, refund_info } }): OrderDetail<Order> | undefined =>
      order_info && { order: order_info, refund: refund_info, until: payableUntil(order_info.order_tips_time) },
  )
}

/** Runs the actions of an order, one at a time; `busy` names the one that is running. */
export function useOrderActions<Action extends string, Order>(
  detail: Readonly<Ref<OrderDetail<Order> | undefined>>,
  actions: Record<Action, (detail: OrderDetail<Order>) => unknown>,
) {
  const chosen = shallowRef<Action>()
  const act = oneAtATime(async (action: Action) => {
    chosen.value = action
    if (detail.value) await actions[action](detail.value)
  })
  const busy = computed(() => (act.busy ? chosen.value : undefined))
  return { act, busy }
}

/**
 * Loads the order anew when a form above has changed it after the user had gone back. What the page does itself (`busy`)
 * it loads itself, and a covered page loads when it shows again.
 */
export function renewOnChange(changeEvent: string, load: () => unknown, busy: Readonly<Ref<unknown>>) {
  const page = usePage()
  useBus(changeEvent, () => currentPage() === page && !busy.value && load())
}
