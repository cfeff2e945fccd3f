import { computed, type Ref, shallowRef } from 'vue'
import { confirmReceipt, openLogistics, payGoods } from '@/components/order/orderActions'
import type { Refusal } from '@/components/payment/PopDeposit.vue'
import { oneAtATime } from '@/hooks/guards'
import { type ModalOptions, showModal, showToast } from '@/platform/feedback'
import { pageBelow } from '@/platform/pages'
import type { Id } from '@/store/types'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { askFor } from '@/utils/askFor'
import type { MallOrder, OrderGoods, OrderRefund } from '@/utils/mallOrders'
import { back, push } from '@/utils/router'
import type { OrderAction } from './order'

interface Shown {
  order: MallOrder
  refund?: OrderRefund | null
}
interface Page {
  /** pays orders that do not tell it themselves */
  paySn?: string
  reload: () => unknown
  tell: (why: Refusal) => unknown
  buyAgain: (order_id: Id) => unknown
}

const delaying = { content: '订单只能延长收货一次，时间为10天', confirmText: '延长收货' }
const cancelling = { title: '提示', content: '确定要取消订单吗？' }
const RETURN_DETAIL = 'app/mall/refund/return-detail'

/** What the buttons of an order do. */
export function useActions(shown: Readonly<Ref<Shown | undefined>>, { paySn, reload, tell, buyAgain }: Page) {
  /** Asks the mall for something that a question comes before. */
  async function ask(question: ModalOptions, path: string, order_id: Id) {
    if ((await showModal(question)) !== 'confirm') return
    if (await askFor($http.mall.post(path, { order_id }, { hideError: true }))) await reload()
  }

  const actions: Record<OrderAction, (shown: Shown) => unknown> = {
    delay: ({ order }) => ask(delaying, $api.delayRecieveGoods, order.order_id),
    logistics: ({ order }) => openLogistics({ ...order, goods_image_url: order.goods_list?.[0]?.image_url }),
    receive: async ({ order }) => (await confirmReceipt(order.order_id)) && reload(),
    cancel: ({ order }) => ask(cancelling, $api.order_cancel, order.order_id),
    async pay({ order }) {
      const refusal = await payGoods(order, order.pay_sn || paySn)
      if (refusal) tell(refusal)
    },
    refund({ order }) {
      if (order.zengpin_list?.length && !order.goods_list?.length) return showToast('赠品不支持退款哦~')
      push({ path: '/app/mall/refund/refund-all', query: { orderId: order.order_id } })
    },
    refundPeriods({ order: { order_id: orderId, order_state, goods_list } }) {
      const query =
        order_state === '20'
          ? { orderId, periodHead: 1 }
          : { orderId, periodHead: 2, order_goods_id: goods_list?.[0]?.rec_id }
      push({ path: '/app/mall/refund/refund-all', query })
    },
    refundState({ refund }) {
      const below = pageBelow()
      const returnid = String(refund?.refund_id)
      if (below?.route === RETURN_DETAIL && below.query.returnid === returnid) return back()
      push({ path: `/${RETURN_DETAIL}`, query: { returnid } })
    },
    again: ({ order }) => buyAgain(order.order_id),
  }
  const chosen = shallowRef<OrderAction>()
  const act = oneAtATime(async (action: OrderAction) => {
    chosen.value = action
    if (shown.value) await actions[action](shown.value)
  })
  const busy = computed(() => (act.busy ? chosen.value : undefined))

  /** Goods can only come back once they are there. */
  const askAfterSale = oneAtATime(async ({ rec_id }: OrderGoods) => {
    const order = shown.value?.order
    if (!order) return
    if (order.state_desc === '待收货' && order.if_receive) {
      const question = '退货申请需先确认收货,您已收到货品了吗?'
      const answers = { cancelText: '还没有', confirmText: '收到了' }
      if ((await showModal({ title: '提示', content: question, ...answers })) !== 'confirm') return
      if (await confirmReceipt(order.order_id)) await reload()
      return
    }
    push({ path: '/app/mall/refund/send-refund', query: { orderId: order.order_id, goodsId: rec_id } })
  })

  return { act, busy, askAfterSale }
}
