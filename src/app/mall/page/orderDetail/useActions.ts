import type { Ref } from 'vue'
import {
  confirmReceipt,
  findPaidTogether,
  openAfterSale,
  openLogistics,
  payGoods,
} from '@/components/order/orderActions'
import { type OrderDetail, useOrderActions } from '@/components/order/orderPage'
import type { Refusal } from '@/components/payment/refusal'
import type { OrderAction } from '@/domain/order/goodsOrderActions'
import { oneAtATime } from '@/hooks/guards'
import { bus } from '@/platform/bus'
import { type ModalOptions, showModal, showToast } from '@/platform/feedback'
import { currentPage } from '@/platform/pages'
import type { Id } from '@/utils/wire'
import { $api } from '@/utils/api'
import { $http } from '@/utils/appRequest'
import { askFor, askRepeatable } from '@/utils/askFor'
import type { MallOrder, OrderGoods } from '@/domain/order/mallOrders'
import { push } from '@/utils/router'

interface Page {
  /** the payment number, for orders that come without one */
  paySn?: string
  reload: () => unknown
  showRefusal: (refusal: Refusal) => unknown
  buyAgain: (order_id: Id) => unknown
}

const delayQuestion = { content: '订单只能延长收货一次，时间为10天', confirmText: '延长收货' }
const cancelQuestion = { title: '提示', content: '确定要取消订单吗？', cancelText: '再想想', confirmText: '取消订单' }
const receiptQuestion = {
  title: '提示',
  content: '退货申请需先确认收货,您已收到货品了吗?',
  cancelText: '还没有',
  confirmText: '收到了',
}

/** The actions of an order for goods. */
export function useActions(detail: Readonly<Ref<OrderDetail<MallOrder> | undefined>>, page: Page) {
  /** Changes the order after the user has confirmed the question. */
  async function change(question: ModalOptions, path: string, { order_id }: MallOrder) {
    if ((await showModal(question)) !== 'confirm') return
    if (!(await askFor($http.mall.post(path, { order_id }, { hideError: true }), page.reload))) return
    bus.emit('OrderStatusChange')
    await page.reload()
  }
  async function receive({ order_id }: MallOrder) {
    if (await confirmReceipt(order_id, page.reload)) await page.reload()
  }

  const { act, busy } = useOrderActions<OrderAction, MallOrder>(detail, {
    delay: ({ order }) => change(delayQuestion, $api.delayRecieveGoods, order),
    logistics: ({ order }) => openLogistics(order, order.goods_list?.[0]?.image_url),
    receive: ({ order }) => receive(order),
    cancel: ({ order }) => change(cancelQuestion, $api.order_cancel, order),
    async pay({ order }) {
      const screen = currentPage()
      const group = await askRepeatable(findPaidTogether(order, order.pay_sn || page.paySn || ''))
      if (!group || currentPage() !== screen) return
      const refusal = await payGoods(order, group)
      if (refusal) page.showRefusal(refusal)
      // the balance may have been paid on another phone
      else if (currentPage() === screen) await page.reload()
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
    refundState: ({ refund }) => openAfterSale('app/mall/refund/return-detail', 'returnid', refund?.refund_id),
    again: ({ order }) => page.buyAgain(order.order_id),
  })

  /** Goods can only be returned after their receipt was confirmed. */
  const requestAfterSale = oneAtATime(async ({ rec_id }: OrderGoods) => {
    const order = detail.value?.order
    if (!order) return
    if (order.state_desc === '待收货' && order.if_receive) {
      if ((await showModal(receiptQuestion)) === 'confirm') await receive(order)
      return
    }
    push({ path: '/app/mall/refund/send-refund', query: { orderId: order.order_id, goodsId: rec_id } })
  })

  return { act, busy, requestAfterSale }
}
